using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Something that a feature adds to one piece of clothing, for as long as the piece exists.</summary>
public abstract class SkinEntityExt : OwnedPart<SkinRewardEntity>
{
    public SkinRewardEntity Skin => Owner;
}

/// <summary>Adds something to a whole kind of clothing.</summary>
public abstract class SkinHandlerExt : OwnedPart<ISkinHandler>
{
    public ISkinHandler Handler => Owner;
}

/// <summary>A speciality of one piece of clothing, such as how else to get it.</summary>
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

/// <summary>Something that is special about a whole kind of clothing.</summary>
public abstract class SkinHandlerConfigExt : ISelfChecking
{
    public virtual IEnumerable<string> FindMistakes() => [];
}

/// <summary>A configuration that adds an extension to the store of clothes.</summary>
public interface ICreateHandlerExt
{
    SkinHandlerExt CreateExt { get; }
}
