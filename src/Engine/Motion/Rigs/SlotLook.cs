namespace Farmstead.Engine;

/// <summary>How a slot of a figure is drawn, whatever its skins put there.</summary>
/// <param name="Material">Left out, the colours stay as they are.</param>
/// <param name="Picture">Stands with its pivot on the slot's joint; left out, that of the skins stays.</param>
public sealed record SlotLook(Material? Material = null, Sprite? Picture = null, bool IsHidden = false);
