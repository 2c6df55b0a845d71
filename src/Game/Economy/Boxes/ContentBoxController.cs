using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

public static class BoxFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls a handler whenever a box was delivered there, or one has gone.</summary>
        public void Hear(ContentBoxController boxes, Action handler)
        {
            boxes.OnBoxCountChanged += handler;
            follower.AtEnd(() => boxes.OnBoxCountChanged -= handler);
        }
    }
}

/// <summary>The closed boxes that one part of the level has delivered, such as those with new staff.</summary>
public sealed class ContentBoxController
{
    /// <summary>How far the box reaches to each side, with the mat on which it lies.</summary>
    private const float HalfWidth = 0.7f;

    /// <summary>The delivery box that is put down in the level unless another kind of box is asked for.</summary>
    [Authored] private ContentBox? _contentBoxPrefab;

    private readonly List<ContentBox> _boxes = [];

    public event Action? OnBoxCountChanged;

    public IReadOnlyList<ContentBox> Boxes => _boxes;

    public int Count => _boxes.Count;

    /// <param name="callback">Takes out what is in the delivery box, when the player opens it.</param>
    public ContentBox CreateBox(Vector3 position, SceneObject? spawnRoot, Action callback) => CreateBox(
        _contentBoxPrefab ?? throw new InvalidOperationException("There is no template for the box: set \"contentBoxPrefab\"."),
        position, spawnRoot, callback);

    public ContentBox CreateBox(ContentBox template, Vector3 position, SceneObject? spawnRoot, Action callback)
    {
        var box = PoolUtils.GetFromPool(template, LevelEdges.KeepSeen(position, HalfWidth), Quaternion.Identity, spawnRoot);
        box.Initialize(() =>
        {
            callback();
            RemoveBox(box);
        });
        _boxes.Add(box);
        OnBoxCountChanged?.Invoke();
        return box;
    }

    /// <summary>Takes a delivery box out of the level. Nobody gets what was in it, unless it was opened.</summary>
    public void RemoveBox(ContentBox box)
    {
        if (!_boxes.Remove(box)) return;
        Return(box);
        OnBoxCountChanged?.Invoke();
    }

    /// <summary>Opens all delivery boxes that wait here, as if the player had tapped each of them.</summary>
    public void OpenAllBoxes()
    {
        while (_boxes.Count > 0) _boxes[0].ProcessInputClick();
    }

    public void Dispose()
    {
        foreach (var box in _boxes) Return(box);
        _boxes.Clear();
    }

    private static void Return(ContentBox box)
    {
        box.Dispose();
        PoolUtils.ReturnObject(box);
    }
}
