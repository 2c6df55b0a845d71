namespace Farmstead.Core;

/// <summary>What events of the whole game are called.</summary>
public static class EventKeys
{
    public const string CommonGameDown = "Common/Game/Down";
    public const string CommonGameUp = "Common/Game/Up";
}
