using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Start;

namespace Farmstead.Competitions;

/// <summary>Somebody in a race.</summary>
public abstract class Member(CompetitionConfigInfo race, MemberSave saved)
{
    public virtual bool IsPlayer => false;

    public abstract string Name { get; }

    /// <summary>None for the player, who is at home.</summary>
    public virtual Sprite? Country => null;

    /// <summary>The skin of the figure.</summary>
    public abstract string Face { get; }

    /// <summary>What they have chosen to wear over it.</summary>
    public virtual IEnumerable<SkinSlot> Clothes => [];

    /// <summary>What the whole figure is drawn in; none for its own colours.</summary>
    public virtual Material? Look => null;

    public MemberSave MemberData => saved;

    public CompetitionConfigInfo Race => race;

    /// <summary>Where they stand now; none before the first look at the race.</summary>
    public ChangeableValueObject<PlaceInfo> CurrentPlace { get; } = new();

    /// <summary>How much of the race's currency they have.</summary>
    public int ValueProgress => (int)MathF.Round(saved.CurrentProgress.Value * race.TargetValue);
}

public sealed class PlayerMember(CompetitionConfigInfo race, MemberSave saved) : Member(race, saved)
{
    public override bool IsPlayer => true;

    public override string Name => StatisticsManager.Instance.SaveData.PlayerName.Value ?? "";

    public override string Face => "RobinPlain";

    public override IEnumerable<SkinSlot> Clothes => LocalSkinsHandler.Instance.Slots.Values;
}

public sealed class OpponentMember(CompetitionConfigInfo race, OpponentSave saved, CharacterCountrySettings people)
    : Member(race, saved)
{
    public override string Name => saved.Name;

    public override Sprite? Country => people.CountryByName(saved.Country);

    public override string Face => saved.Face;

    public override IEnumerable<SkinSlot> Clothes =>
    [
        .. Wear(BodySkinHandler.Instance, saved.BodySkin), .. Wear(HeadSkinHandler.Instance, saved.HeadSkin),
        .. Wear(AccessorySkinHandler.Instance, saved.AccessorySkin), .. Wear(ToolSkinHandler.Instance, saved.ToolSkin),
    ];

    /// <summary>The share of the rivals' time at which they arrive; never for whoever stops on the way.</summary>
    public float FinishTime => saved.Steps.Count >= Race.TargetValue ? saved.Steps[Race.TargetValue - 1] : float.PositiveInfinity;

    /// <summary>Goes as far as they are after a share of the rivals' time.</summary>
    public void RefreshProgress(float time) =>
        saved.SetCurrentProgress((float)saved.Steps.Count(step => step <= time) / Race.TargetValue);

    /// <summary>Turns them into somebody else who is as fast.</summary>
    public void RegenerateView(CharacterCountryInfo person) => Dress(saved, person);

    public static void Dress(OpponentSave saved, CharacterCountryInfo person)
    {
        (saved.Name, saved.Country, saved.Face) = (person.Name ?? "", person.Country?.Name ?? "", person.Face ?? "");
        (saved.BodySkin, saved.HeadSkin) = (Draw(BodySkinHandler.Instance), Draw(HeadSkinHandler.Instance));
        (saved.AccessorySkin, saved.ToolSkin) = (Draw(AccessorySkinHandler.Instance), Draw(ToolSkinHandler.Instance));
    }

    private static string Draw(ICharacterSkinsHandler handler) =>
        LocalSkinsHandler.Instance.AvailableWearItems.GetValueOrDefault(handler.SkinType)?.GetRandomElement()?.Id ?? "";

    /// <summary>Nothing when the game no longer has the piece.</summary>
    private static IEnumerable<SkinSlot> Wear(ICharacterSkinsHandler handler, string id)
    {
        if (handler.GetEntityForId(id, 0)?.Exts.GetExt<LocalCharacterSkinExt>() is { } piece)
            yield return new SkinSlot(handler.SkinType, piece);
    }
}
