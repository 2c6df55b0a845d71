namespace Farmstead.Core;

/// <summary>The names of the events that every part of the game can hear of.</summary>
public static class EventKeys
{
    public const string CommonGameDown = "Common/Game/Down";
    public const string CommonGameUp = "Common/Game/Up";
}
