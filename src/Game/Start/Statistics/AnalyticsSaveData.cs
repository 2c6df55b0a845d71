using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Start;

/// <summary>What is saved of events that are sent only once for each player.</summary>
[SaveName("AnalyticsSaveData")]
public sealed class AnalyticsSaveData : StovanicSaveData
{
    [StovanicSave] public SafeDictionary<string, bool> SentEvents { get; set; } = new();

    /// <summary>Whether an event may go to the statistics: true the first time that its key is asked for.</summary>
    public bool TrySend(string key)
    {
        if (SentEvents[key]) return false;
        return SentEvents[key] = true;
    }
}
