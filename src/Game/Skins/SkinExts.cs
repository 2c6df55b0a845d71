using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Something that a feature adds to one piece of clothing, for as long as the piece exists.</summary>
public abstract class SkinEntityExt : OwnedPart<SkinRewardEntity>
{
    public SkinRewardEntity Skin => Owner;
}

/// <summary>Something that a feature adds to the store of one kind of clothing.</summary>
public abstract class SkinHandlerExt : OwnedPart<ISkinHandler>
{
    public ISkinHandler Handler => Owner;
}

/// <summary>Something special about a piece in its content file, such as another way to get it.</summary>
public abstract class SkinConfigExt
{
    /// <summary>
    /// How the wardrobe shows the piece to players who do not have it; empty for those that cannot be had there. See <see
    /// cref="SkinUiInfoTag"/>.
    /// </summary>
    public virtual string OfferTag => "";
}

/// <summary>A speciality of which each piece keeps an account of its own.</summary>
public interface ICreateSkinEntityExt
{
    /// <summary>A new extension each time, for one piece.</summary>
    SkinEntityExt CreateNewEntity { get; }
}

/// <summary>Something special about a kind of clothing, such as how its pieces are earned.</summary>
public abstract class SkinHandlerConfigExt : ISelfChecking
{
    public virtual IEnumerable<string> FindMistakes() => [];
}

/// <summary>A speciality that adds an extension to the store of these clothes.</summary>
public interface ICreateHandlerExt
{
    SkinHandlerExt CreateExt { get; }
}
