using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets the animal say something when it is tapped, and when it has just moved in.</summary>
public sealed class TalkingAnimalExt : AnimalExtension
{
    /// <summary>Seconds in which a further tap does not interrupt what the animal says.</summary>
    private const float Patience = 2.5f;

    [Authored] private SpokenWords _words = new();

    /// <summary>How high above the animal's feet the words appear.</summary>
    [Authored] private float _height = 1.9f;

    private double _busyUntil;

    public override void Click()
    {
        base.Click();
        Talk();
    }

    public void Talk()
    {
        if (Clock.Time < _busyUntil) return;
        _busyUntil = Clock.Time + Patience;
        _words.Say(Main.Transform.Position + new Vector3(0, _height, 0));
    }
}
