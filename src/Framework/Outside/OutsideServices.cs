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

    public IWeb Web { get; set; } = new SmallWeb();

    public IPlayerAccounts Accounts { get; set; } = new LocalAccounts(Disk);

    public ICloudSaves CloudSaves { get; set; } = new LocalCloudSaves(Disk);

    /// <summary>Moves the accounts and the copies of their farms: games with different data folders can share them.</summary>
    /// <param name="canComeBack">Whether a missing folder may only be away, as on a stick.</param>
    public void KeepAccountsIn(IDisk disk, bool canComeBack = true)
    {
        var accounts = new LocalAccounts(disk, canComeBack);
        (Accounts, CloudSaves) = (accounts, new LocalCloudSaves(disk, accounts));
    }

    /// <summary>
    /// Asks whoever else knows the player to forget them, and fails when they refuse: the first step of a deletion, since they
    /// believe only what still lies on this machine.
    /// </summary>
    public Func<Task> ForgetElsewhere { get; set; } = static () => Task.CompletedTask;

    /// <summary>The forms that ask for the player's consent; with none, the game asks by itself.</summary>
    public IConsentForms? ConsentForms { get; set; }

    /// <summary>
    /// The outside service that has to know whether the player consents to the use of their data; none when there is no such
    /// service.
    /// </summary>
    public IConsentListener? ConsentListener { get; set; }

    /// <summary>Names this copy of the game; with none, the machine's id serves.</summary>
    public IApplicationIdentity? Identity { get; set; }

    public IHaptics Haptics { get; set; } = new NoHaptics();

    public ILegacySaves LegacySaves { get; set; } = new NoLegacySaves();

    /// <summary>
    /// Makes a registrar, which hands notifications to the device: each manager of notifications has its own.
    /// </summary>
    public Func<INotificationRegistrar> MakeNotificationRegistrar { get; set; } = static () => new MockNotificationRegistrar();

    public IEventService Events { get; set; } = new EventFile(Disk, DiskWork);

    public IAttributionService Attribution { get; set; } = new NoAttribution();

    /// <summary>Brings adverts of networks; with none, a game that is set up for them has no adverts.</summary>
    public IAdMediation? AdMediation { get; set; }

    /// <summary>Services that hear the game's events besides those that content names, for developers.</summary>
    public List<IAnalyticsImplementation> Analytics { get; } = [new EventLog()];
}
