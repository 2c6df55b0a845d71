using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>Keeps one kind of Robin's clothes.</summary>
public abstract class CharacterSkinsHandler<TSelf> : SkinsResourcesHandler<TSelf, CharacterSkinExtendData>
    where TSelf : CharacterSkinsHandler<TSelf>, new()
{
    public override bool CanCollectDuplicate => true;
}

public sealed class HeadSkinHandler : CharacterSkinsHandler<HeadSkinHandler>
{
    public override string Prefix => "head";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl => StovanicSave.Instance.GetData<HeadSkinSaveData>()!;
}

public sealed class BodySkinHandler : CharacterSkinsHandler<BodySkinHandler>
{
    public override string Prefix => "body";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl => StovanicSave.Instance.GetData<BodySkinSaveData>()!;
}

public sealed class AccessorySkinHandler : CharacterSkinsHandler<AccessorySkinHandler>
{
    public override string Prefix => "accessory";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<AccessorySkinSaveData>()!;
}

public sealed class ToolSkinHandler : CharacterSkinsHandler<ToolSkinHandler>
{
    public override string Prefix => "tool";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl => StovanicSave.Instance.GetData<ToolSkinSaveData>()!;
}
