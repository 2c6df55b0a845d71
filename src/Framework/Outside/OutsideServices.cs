namespace Farmstead.Outside;

/// <summary>
/// The services outside this program that the game talks to. The program puts in what the machine has before the first scene;
/// without that everything stays on this machine.
/// </summary>
public sealed class OutsideServices
{
    private static readonly PerHost<OutsideServices> Kept = new();

    public static OutsideServices Current => Kept.Value;

    public INetwork Network { get; set; } = new MachineNetwork();

    public IPlayerAccounts Accounts { get; set; } = new LocalAccounts();

    public ICloudSaves CloudSaves { get; set; } = new LocalCloudSaves(Disk);

    public IConsentFlow Consent { get; set; } = new LocalConsent();

    public IHaptics Haptics { get; set; } = new NoHaptics();

    public ILegacySaves LegacySaves { get; set; } = new NoLegacySaves();

    /// <summary>Each manager of notifications has its own.</summary>
    public Func<INotificationRegistrar> MakeNotificationRegistrar { get; set; } = static () => new MockNotificationRegistrar();

    /// <summary>Receive the game's events, in this order.</summary>
    public List<IAnalyticsImplementation> Analytics { get; } = [new EventLog()];
}
