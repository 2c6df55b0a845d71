using Farmstead.Skins;

namespace Farmstead.Competitions;

/// <summary>Who stands for rivals that are still to be found.</summary>
public sealed class DummyMemberConfig : ConfigAsset
{
    [Authored(Text = true)] public new string Name { get; private set; } = "";

    /// <summary>A skin of the figure.</summary>
    [Authored] public string Face { get; private set; } = "";

    /// <summary>What they wear; left out, nothing of that kind.</summary>
    [Authored] public HeadSkinReward? Head { get; private set; }

    [Authored] public BodySkinReward? Body { get; private set; }

    [Authored] public ToolSkinReward? Tool { get; private set; }

    [Authored] public AccessorySkinReward? Accessory { get; private set; }

    /// <summary>What the whole figure is drawn in, such as a shadow.</summary>
    [Authored] public Material? Look { get; private set; }
}

/// <summary>Sits in a lane and goes nowhere.</summary>
public sealed class DummyMember(CompetitionConfigInfo race, DummyMemberConfig config) : Member(race, new MemberSave())
{
    public override string Name => Texts.Get(config.Name);

    public override string Face => config.Face;

    public override Material? Look => config.Look;

    public override IEnumerable<SkinSlot> Clothes =>
        new ISkinReward?[] { config.Body, config.Head, config.Accessory, config.Tool }.OfType<ISkinReward>()
            .Select(static worn => new SkinSlot(worn.SkinType, worn.SkinEntity(0).Exts.GetExt<LocalCharacterSkinExt>()));
}
