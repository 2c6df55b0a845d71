namespace Farmstead.Ui;

/// <summary>A short film: a row of pictures that begins again at its end.</summary>
public sealed class PictureClip : ConfigAsset
{
    /// <summary>The film's pictures, in the order in which they are seen.</summary>
    [Authored] public List<Sprite> Pictures { get; private set; } = [];

    [Authored] public float PicturesPerSecond { get; private set; } = 4;
}
