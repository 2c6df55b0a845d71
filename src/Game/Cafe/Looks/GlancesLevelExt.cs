using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>
/// Lets people who stand and wait look after the dish that somebody carries past and after the toy that the player drags about,
/// and nod to a neighbour now and then. Each does so at moments of their own.
/// </summary>
public sealed class GlancesLevelExt : LocalLevelExt
{
    /// <summary>How near, in units of the level, a dish must pass to be looked after.</summary>
    private const float Sight = 3.4f;

    /// <summary>How near, in units of the level, a neighbour must stand to be greeted.</summary>
    private const float Reach = 2.6f;

    /// <summary>The seconds for which somebody looks at nobody before the next dish may turn their head.</summary>
    private const float ShortRest = 1.2f;

    /// <summary>The seconds for which somebody looks at nobody before they greet a neighbour.</summary>
    private const float LongRest = 4;

    /// <summary>How soon a dish that passes is noticed, in seconds, more or less.</summary>
    [Authored] private float _attention = 0.5f;

    /// <summary>The seconds between two greetings of somebody who waits, more or less.</summary>
    [Authored] private float _greetings = 9;

    private readonly List<LevelCharactersContainer> _containers = [];
    private readonly List<CharacterImpl> _people = [];

    /// <summary>What the player has dragged about since the last frame.</summary>
    private Transform? _toy;

    public override void StartLevel()
    {
        foreach (var toy in LocalLevel.Object.GetBelow<CommonClickableGameElementDragImplementation>())
            toy.OnDragging += () => _toy = toy.Transform;
        foreach (var container in LocalLevel.Object.GetBelow<LevelCharactersContainer>())
            if (container is ISpecificContainer) _containers.Add(container);
    }

    public override void PreFinishLevel()
    {
        _containers.Clear();
        _people.Clear();
    }

    public override void Update()
    {
        _people.Clear();
        foreach (var container in _containers) container.GetImpls(_people);
        foreach (var person in _people)
        {
            if (person.Character.VisualController is not SkeletalCharacterVisual visual) continue;
            var glance = person.Character.AnimatorController.Glance;
            if (!IsWaiting(person)) glance.End();
            else if (!glance.IsUnderWay) LookAbout(person.Character, glance);
            glance.Refresh(person.Character, visual.Skeleton, Clock.Delta);
        }
        _toy = null;
    }

    private static bool IsWaiting(CharacterImpl person) =>
        !person.Character.MovingController.IsMoving.Value && person is CustomerImpl or EmployeeImpl { IsFree: true };

    private static bool IsDue(float seconds) => EngineHost.Current.ChanceOfLooks.Share * seconds < Clock.Delta;

    private void LookAbout(Character self, Glance glance)
    {
        var chance = EngineHost.Current.ChanceOfLooks;
        if (_toy is not null && IsDue(_attention) && Vector3.Distance(_toy.Position, self.CenterPoint.Position) < Sight)
            glance.Begin(_toy, chance.Range(1.2f, 2.4f));
        else if (glance.Rest > ShortRest && IsDue(_attention) && FindNearest(self, Sight, isCarrier: true) is { } carrier)
            glance.Begin(carrier.CenterPoint, chance.Range(1.2f, 2.4f));
        else if (glance.Rest > LongRest && IsDue(_greetings) && FindNearest(self, Reach, isCarrier: false) is { } neighbour)
        {
            glance.Begin(neighbour.CenterPoint, chance.Range(1.8f, 2.4f), nodsAfter: 0.3f);
            neighbour.AnimatorController.Glance.Begin(self.CenterPoint, chance.Range(2f, 2.6f), nodsAfter: chance.Range(0.8f, 1.2f));
        }
    }

    /// <summary>Finds the nearest person who carries something past, or who waits as well and looks at nobody.</summary>
    private Character? FindNearest(Character self, float within, bool isCarrier)
    {
        Character? nearest = null;
        var place = self.CenterPoint.Position;
        foreach (var person in _people)
        {
            var other = person.Character;
            var distance = Vector3.Distance(other.CenterPoint.Position, place);
            if (other == self || distance >= within) continue;
            var fits = isCarrier
                ? other.AnimatorController.IsCarrying && other.MovingController.IsMoving.Value
                : IsWaiting(person) && !other.AnimatorController.Glance.IsUnderWay;
            if (fits) (nearest, within) = (other, distance);
        }
        return nearest;
    }
}
