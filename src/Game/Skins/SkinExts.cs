using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Something that a feature adds to one piece of clothing, for as long as the piece exists.</summary>
public abstract class SkinEntityExt : OwnedPart<SkinRewardEntity>
{
    public SkinRewardEntity Skin => Owner;
}

/// <summary>An extension that adds something to the store of one kind of clothing, such as Robin's clothes.</summary>
public abstract class SkinHandlerExt : OwnedPart<ISkinHandler>
{
    public ISkinHandler Handler => Owner;
}

/// <summary>Something special about one piece of clothing, such as another way to get it.</summary>
public abstract class SkinConfigExt
{
    /// <summary>
    /// How the wardrobe shows the skin to players who do not have it; empty for those that cannot be had there. See
    /// <see cref="SkinUiInfoTag"/>.
    /// </summary>
    public virtual string OfferTag => "";
}

/// <summary>
/// Something special about a kind of clothing, such as how to earn it, that each piece keeps an account of by itself.
/// </summary>
public interface ICreateSkinEntityExt
{
    /// <summary>Makes the extension that one piece of clothing gets for this speciality, a new one each time.</summary>
    SkinEntityExt CreateNewEntity { get; }
}

/// <summary>
/// A part of the settings for one kind of clothing that only some kinds have, such as how its pieces are earned.
/// </summary>
public abstract class SkinHandlerConfigExt : ISelfChecking
{
    public virtual IEnumerable<string> FindMistakes() => [];
}

/// <summary>Settings for a kind of clothing that add an extension to the store of these clothes.</summary>
public interface ICreateHandlerExt
{
    SkinHandlerExt CreateExt { get; }
}
