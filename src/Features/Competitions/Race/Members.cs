using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Start;

namespace Farmstead.Competitions;

/// <summary>Somebody who takes part in a race: the player or a rival.</summary>
public abstract class Member(CompetitionConfigInfo race, MemberSave saved)
{
    public virtual bool IsPlayer => false;

    /// <summary>What the player has typed, or the key of a rival's name.</summary>
    public abstract string Name { get; }

    /// <summary>The skin of the figure in the race.</summary>
    public abstract string Face { get; }

    /// <summary>The clothes that a member of the race has chosen to wear over their look.</summary>
    public virtual IEnumerable<SkinSlot> Clothes => [];

    public MemberSave MemberData => saved;

    public CompetitionConfigInfo Race => race;

    /// <summary>The place of a member in the race; none before the first look at it.</summary>
    public ChangeableValueObject<PlaceInfo> CurrentPlace { get; } = new();

    /// <summary>How much of the race's currency the member has.</summary>
    public int ValueProgress => (int)MathF.Round(saved.CurrentProgress.Value * race.TargetValue);
}

public sealed class PlayerMember(CompetitionConfigInfo race, MemberSave saved) : Member(race, saved)
{
    public override bool IsPlayer => true;

    public override string Name => StatisticsManager.Instance.SaveData.PlayerName.Value ?? "";

    public override string Face => "RobinPlain";

    public override IEnumerable<SkinSlot> Clothes => LocalSkinsHandler.Instance.Slots.Values;
}

/// <summary>Stands in for a rival who has still to come to the race.</summary>
public sealed class DummyMember(CompetitionConfigInfo race, DummyMemberConfig config) : Member(race, new MemberSave())
{
    public override string Name => config.Name;

    public override string Face => config.Look;
}

/// <summary>What those look like who stand in for the rivals of a race.</summary>
public sealed class DummyMemberConfig : ConfigAsset
{
    /// <summary>The name on the boats that wait for a rival in the race.</summary>
    [Authored(Text = true)] public new string Name { get; private set; } = "";

    /// <summary>The skin of the figure that waits for a rival in the race.</summary>
    [Authored(Needed = true, Skins = true)] public string Look { get; private set; } = "";
}

public sealed class OpponentMember(CompetitionConfigInfo race, OpponentSave saved, Villager villager) : Member(race, saved)
{
    public override string Name => villager.Name;

    public override string Face => villager.Look;

    /// <summary>
    /// The share of the rivals' time at which the rival reaches the target; never for a rival who stops on the way.
    /// </summary>
    public float FinishTime => saved.Steps.Count >= Race.TargetValue ? saved.Steps[Race.TargetValue - 1] : float.PositiveInfinity;

    /// <summary>Moves the rival to where it is after a share of the rivals' time.</summary>
    public void RefreshProgress(float time) =>
        saved.SetCurrentProgress((float)saved.Steps.Count(step => step <= time) / Race.TargetValue);
}
