/*
 * Plays random but repeatable histories of two data folders that share one account, and checks
 * that no saved purchase vanishes. A Life runs one history, starting and ending SavedGame
 * instances over memory disks. Purchases wait in _unsaved until a save or a proper close moves
 * them to _bought. At the end each must be in _shown, the stations of the farm closed last, or in
 * _asked, those the player had a say about. The games use static services such as
 * AuthService.Instance, so one must end before the next starts, and the collection keeps other
 * tests of it from running alongside.
 */
using System.Globalization;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

/// <summary>
/// Two data folders share an account, and everything happens to them in random orders. Each thing that was bought and saved must
/// be on the farm that is shown in the end, or on one that the player was asked about.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class WanderingFarmTests
{
    private const int Orders = 50;

    /// <summary>A longer run tries others: FARMSTEAD_SEEDS=1000-3000.</summary>
    private static (int First, int Last) Seeds
    {
        // Both ends are included. Without the variable, or with anything but two parts, seeds 1 to
        // 50 are run; two parts that are no numbers throw.
        get
        {
            var wanted = Environment.GetEnvironmentVariable("FARMSTEAD_SEEDS")?.Split('-');
            return wanted is [var first, var last]
                ? (int.Parse(first, CultureInfo.InvariantCulture), int.Parse(last, CultureInfo.InvariantCulture))
                : (1, Orders);
        }
    }

    [Fact]
    public void NothingIsLostWhereverOnePlays()
    {
        for (var seed = Seeds.First; seed <= Seeds.Last; seed++)
        {
            var life = new Life(seed);
            life.Pass(steps: 25);
            Assert.True(life.FindLost() is { Length: 0 }, $"Order {seed} lost {life.FindLost()}:\n{life.Story}");
        }
    }

    private sealed class Life(int seed)
    {
        /// <summary>
        /// Every choice draws from this one generator, so a seed repeats its story. An added or
        /// removed draw changes all that follows it.
        /// </summary>
        private readonly Random _chance = new(seed);
        private readonly MemoryDisk[] _folders = [new(), new()];
        private readonly MovableDisk _accounts = new();
        private readonly HashSet<string> _bought = [];
        private readonly HashSet<string> _asked = [];
        private readonly List<string> _story = [];
        private readonly List<string> _unsaved = [];
        private HashSet<string> _shown = [];
        private SavedGame? _game;
        private int _hours;

        public string Story => string.Join('\n', _story);

        private static LocalAccounts Accounts => (LocalAccounts)OutsideServices.Current.Accounts;

        public string FindLost() => string.Join(", ", _bought.Except(_shown).Except(_asked));

        public void Pass(int steps)
        {
            for (var step = 0; step < steps; step++)
            {
                // Starting a game uses up a step. Choose picks the action, and the second pair of
                // brackets runs it.
                if (_game is null) Start(_chance.Next(2));
                else Choose()();
            }
            // The accounts must be back before the last round, or SignIn would return at once and
            // the folders would never meet.
            _accounts.IsAway = false;
            if (_game is not null) Close();
            // Visits both folders so that whatever lies in either reaches the account. Close
            // overwrites _shown, so the farm seen in folder 1 is the one that counts.
            for (var folder = 0; folder < 2; folder++)
            {
                Start(folder);
                SignIn();
                AnswerQuestion(always: true);
                Close();
            }
        }

        /// <summary>
        /// Out of twenty numbers, seven buy, three close, and 18 and 19 answer a question.
        /// </summary>
        private Action Choose() => _chance.Next(20) switch
        {
            < 7 => Play,
            < 10 => Close,
            < 12 => Kill,
            < 14 => SignIn,
            14 => SignOut,
            15 or 16 => Move,
            17 => Flip,
            _ => () => AnswerQuestion(always: false),
        };

        /// <summary>
        /// The text of the running game goes into the line, so Close and Kill call this before they
        /// clear _game.
        /// </summary>
        private void Tell(string what) => _story.Add($"{what}: {_game}");

        private void Start(int folder)
        {
            _folders[folder] = _folders[folder].Restart();
            // The clock and the place of the accounts must be set before the saves are loaded,
            // which is why they go into the prepare callback.
            _game = new SavedGame(_folders[folder], game =>
            {
                game.Time.Advance(TimeSpan.FromHours(++_hours));
                OutsideServices.Current.KeepAccountsIn(_accounts);
            });
            Tell($"folder {folder} starts, {(AuthService.Instance.IsSignedIn.Value ? "signed in" : "not signed in")}");
            // A thing costs 1, so money and stations add up to 100, as in 97 + 3. A purse and a
            // barn from different saves would break the sum.
            Assert.Equal(100, _game.Purse.Money + _game.Barn.Stations.Count);
        }

        private void Play()
        {
            // The name can't repeat: within a game the count rises with each purchase, and after a
            // kill drops unsaved things the next start raises the hour. The leading t is what
            // AnswerQuestion looks for.
            var thing = $"t{_bought.Count + _unsaved.Count}h{_hours}";
            _game!.Buy(thing, 1);
            _unsaved.Add(thing);
            if (_chance.Next(2) == 0) Save(_chance.Next(2) == 0 ? SaveType.All : SaveType.FileSystem);
            Tell("buys");
        }

        private void Save(SaveType type)
        {
            _game!.Wait(_game.Store.SaveAllAsync(type));
            _bought.UnionWith(_unsaved);
            _unsaved.Clear();
        }

        /// <summary>
        /// Closing properly counts as saving, so unsaved things must survive it. The stations are
        /// copied while the game still runs.
        /// </summary>
        private void Close()
        {
            Tell("closes");
            _bought.UnionWith(_unsaved);
            _unsaved.Clear();
            _shown = [.. _game!.Barn.Stations];
            _game.Close();
            _game = null;
        }

        /// <summary>
        /// Ends without a last save, so nothing is owed for what was still unsaved.
        /// </summary>
        private void Kill()
        {
            Tell("dies");
            _unsaved.Clear();
            _game!.Dispose();
            _game = null;
        }

        /// <summary>The player is told beforehand that the account's farm takes the place of this one.</summary>
        private void SignIn()
        {
            if (_accounts.IsAway || AuthService.Instance.IsSignedIn.Value) return;
            // Takes the account that is there and creates one just for the first sign-in, so that
            // both folders share it.
            var account = Accounts.List() is [var first, ..] ? first : Accounts.Create("Clover");
            Assert.Single(Accounts.List());
            // If the account already holds a farm, the present one gives way to it, so its
            // stations count as asked about. This has to be noted before the restart loads another
            // farm.
            if (((LocalCloudSaves)OutsideServices.Current.CloudSaves).Look(account.Id) is { Count: > 0 })
                _asked.UnionWith([.. _game!.Barn.Stations]);
            _game!.Wait(Accounts.SignIn(account.Id));
            Restart("signs in");
        }

        private void SignOut()
        {
            Save(SaveType.All);
            Accounts.SignOut(forgetSession: true);
            _game!.Wait(AuthService.Instance.LoadingAwait());
            Tell("signs out");
        }

        /// <summary>
        /// The order matters: save, clear the save date, then dispose rather than close, since a
        /// last save would follow the clearing. The folder is looked up by its disk while the game
        /// is still the current one.
        /// </summary>
        private void Restart(string why)
        {
            Save(SaveType.FileSystem);
            _game!.Wait(_game.Store.ClearLocalSaveDate());
            var folder = Array.FindIndex(_folders, disk => disk == EngineHost.Current.Disk);
            Tell(why);
            _game.Dispose();
            Start(folder);
        }

        private void Move()
        {
            _accounts.IsAway = !_accounts.IsAway;
            Tell(_accounts.IsAway ? "the accounts go" : "the accounts come back");
        }

        private void Flip()
        {
            // Goes to the inner disk, so a copy can be damaged even while the accounts are away.
            if (_accounts.Inner.List().FirstOrDefault(static name => name.StartsWith("cloud-", StringComparison.Ordinal) && name.EndsWith(".json", StringComparison.Ordinal)) is not { } copy) return;
            var bytes = _accounts.Inner.Read(copy)!.ToArray();
            // Shifting 1 by 0 to 7 picks a single bit, and the exclusive or always changes it.
            bytes[_chance.Next(bytes.Length)] ^= (byte)(1 << _chance.Next(8));
            _accounts.Inner.Write(copy, bytes);
            Tell("a bit flips");
        }

        private void AnswerQuestion(bool always)
        {
            if (_game!.Store.Others.InAccount is not { } other) return;
            // Leaves a third of the questions open, so that play also goes on with one unanswered.
            if (!always && _chance.Next(3) == 0) return;
            _asked.UnionWith(_game.Barn.Stations);
            // Splitting at the quotes leaves the names as whole pieces: {"Stations":["t0h1"]}
            // yields t0h1, while Stations starts with a capital. Both farms are noted because
            // either may be given up below.
            _asked.UnionWith(other["Barn"].Split('"').Where(static word => word.StartsWith('t')));
            if (_chance.Next(2) == 0)
            {
                _game.Wait(_game.Store.Others.KeepThisFarm());
                Tell("keeps this farm");
            }
            else Restart("takes the account's farm");
        }
    }

    /// <summary>A folder on a stick. While that is away, the place looks empty, and what is written there is gone.</summary>
    private sealed class MovableDisk : IDisk
    {
        public MemoryDisk Inner { get; } = new();

        public bool IsAway { get; set; }

        /// <summary>
        /// Makes a new empty disk at each use while away, so a write is forgotten before the next
        /// read.
        /// </summary>
        private MemoryDisk Place => IsAway ? new MemoryDisk() : Inner;

        public IReadOnlyList<string> List() => Place.List();

        public byte[]? Read(string name) => Place.Read(name);

        public void Write(string name, ReadOnlySpan<byte> bytes) => Place.Write(name, bytes);

        /// <summary>
        /// While away, a file just written is already gone, so flushing and renaming do nothing
        /// instead of naming a missing file.
        /// </summary>
        public void Flush(string name)
        {
            if (!IsAway) Inner.Flush(name);
        }

        public void Rename(string from, string to)
        {
            if (!IsAway) Inner.Rename(from, to);
        }

        public void Delete(string name) => Place.Delete(name);
    }
}
