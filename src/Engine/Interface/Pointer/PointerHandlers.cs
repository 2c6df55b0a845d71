namespace Farmstead.Engine;

// A component implements these interfaces to hear of the pointer. Down, click, drop and scroll go to the nearest object upwards
// that handles them; enter and exit to everything between the graphic and the root.

public interface IPointerEnter { void OnPointerEnter(PointerRecord pointer); }

public interface IPointerExit { void OnPointerExit(PointerRecord pointer); }

public interface IPointerDown { void OnPointerDown(PointerRecord pointer); }

/// <summary>Hears when a press that began on this object is released, wherever the pointer is by then.</summary>
public interface IPointerUp { void OnPointerUp(PointerRecord pointer); }

public interface IPointerClick { void OnPointerClick(PointerRecord pointer); }

/// <summary>Hears of a press on this object that may become a drag.</summary>
public interface IDragPrepare { void OnDragPrepare(PointerRecord pointer); }

public interface IDragStart { void OnDragStart(PointerRecord pointer); }

public interface IDrag { void OnDrag(PointerRecord pointer); }

public interface IDragEnd { void OnDragEnd(PointerRecord pointer); }

public interface IDrop { void OnDrop(PointerRecord pointer); }

public interface IScroll { void OnScroll(PointerRecord pointer); }
