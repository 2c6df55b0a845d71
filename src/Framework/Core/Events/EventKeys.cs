namespace Farmstead.Core;

/// <summary>The names of events of the whole game.</summary>
public static class EventKeys
{
    public const string CommonGameDown = "Common/Game/Down";
    public const string CommonGameUp = "Common/Game/Up";
}
