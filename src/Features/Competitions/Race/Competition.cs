using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// A race as it goes on. Rivals fish only while the player is there too. The race ends in the moment in which the first member
/// reaches the target or the time runs out, and the places of that moment stay.
/// </summary>
public sealed class Competition : IFollower
{
    private static readonly ResourceChangeInfo EmptyPurse = new("competition", AnalyticsKeys.ResetCurrencyPurpose, AnalyticsKeys.PurchaseType.Reset);

    /// <summary>The longest time between two checks of how the race stands; after a longer one, the player was away.</summary>
    private static readonly TimeSpan LongestLook = TimeSpan.FromMinutes(1);

    /// <summary>The share of the race's target with which its last part begins.</summary>
    private const float LastPart = 0.6f;

    private readonly CompetitionSave _save;
    private readonly ChangeableValue<DateTime> _deadline;

    /// <param name="deadline">When the race's time is up; the minimum date while there is no such moment.</param>
    /// <param name="people">Who the rivals can be.</param>
    public Competition(
        CompetitionConfigInfo info, CompetitionSave save, ChangeableValue<DateTime> deadline, OpponentsContainer people)
    {
        (Info, _save, _deadline) = (info, save, deadline);
        CurrencyHandler = (ICurrencyHandler)info.Currency.BaseHandler!;
        Places = info.CreatePlaceInfos();
        if (save.OpponentsSave.Opponents.Count == 0 || !save.OpponentsSave.CanRace)
        {
            Reset();
            DrawOpponents();
        }
        Player = new PlayerMember(info, save.PlayerSave);
        OpponentMembers = save.OpponentsSave.Opponents.ConvertAll(saved => new OpponentMember(info, saved, Invite(people, saved)));
        Members = [Player, .. OpponentMembers];
        ReadPurse();
        this.HearBalance(CurrencyHandler, CountCatch);
        RefreshCompetition();
    }

    /// <summary>Away from the farm there are no fish to catch, so races stand still.</summary>
    public static bool IsOnFarm =>
        !LevelsManager.IsCreated || LevelsManager.Instance.IsOnFarm;

    public CompetitionConfigInfo Info { get; }

    public CompetitionSave SaveData => _save;

    public ICurrencyHandler CurrencyHandler { get; }

    public IReadOnlyList<PlaceInfo> Places { get; }

    public PlayerMember Player { get; }

    public IReadOnlyList<OpponentMember> OpponentMembers { get; }

    /// <summary>All members of the race, the player first.</summary>
    public IReadOnlyList<Member> Members { get; }

    /// <summary>Who is furthest first, and the player before rivals who are as far.</summary>
    public IReadOnlyList<Member> SortedMembers { get; private set; } = [];

    /// <summary>The rival who is furthest.</summary>
    public OpponentMember FirstRival => SortedMembers.OfType<OpponentMember>().First();

    /// <summary>Whether somebody in the race has most of what it takes to win.</summary>
    public bool IsNearEnd => SortedMembers[0].MemberData.CurrentProgress.Value >= LastPart;

    /// <summary>Whether a member of the race has reached the target.</summary>
    public ChangeableValue<bool> HasWinner { get; } = new();

    public bool IsPlayerWinner => Player.CurrentPlace.Value!.Index == 0;

    public bool IsStarted => _save.StartDate != DateTime.MinValue;

    /// <summary>How long the race has gone on.</summary>
    public TimeSpan TimeProcess => _save.ProgressDate - _save.StartDate;

    /// <summary>
    /// The time of play until the fastest rival has all fish that the race takes; endless while nobody is on the way there. It
    /// stands still when the player has won.
    /// </summary>
    public TimeSpan TimeToWin => IsStarted && float.IsFinite(FirstFinish)
        ? OpponentsTime * FirstFinish - TimeProcess : TimeSpan.MaxValue;

    /// <summary>Whether the player reads what the farm has earned while they were away, and so is not quite back.</summary>
    private static bool IsGreeted => ScreensManager.IsCreated && ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>();

    private TimeSpan OpponentsTime => _save.OpponentsSave.OpponentsTime;

    /// <summary>The share of the rivals' time at which the fastest rival reaches the target.</summary>
    private float FirstFinish => OpponentMembers.Min(static rival => rival.FinishTime);

    /// <summary>Starts the race: everybody sets off from the bank.</summary>
    public void Launch()
    {
        Reset();
        _save.StartDate = _save.ProgressDate = CommonDateManager.Instance.Now;
        RefreshCompetition();
    }

    /// <summary>Brings all members of the race to where they are now.</summary>
    public void RefreshCompetition()
    {
        if (IsStarted && !_save.IsOver) MoveOpponents();
        // Members of the race who are equally far keep their lanes' order, also after a restart. But a player who has caught
        // nothing does not win.
        SortedMembers = [.. Members.OrderByDescending(static member => member.MemberData.CurrentProgress.Value)
            .ThenBy(static member => member.IsPlayer && member.MemberData.CurrentProgress.Value <= 0)];
        for (var i = 0; i < SortedMembers.Count; i++)
            SortedMembers[i].CurrentPlace.Value = Places.GetElementSafeByIndex(i, takeNearest: true);
        if (!IsStarted || HasWinner.Value || !Members.Any(IsThere)) return;
        if (!_save.IsOver) Info.OpponentsSetup.ApplyResult(this);
        _save.IsOver = true;
        foreach (var member in Members) member.MemberData.RefreshVisualForce();
        HasWinner.Value = true;
    }

    public void Dispose() => this.StopFollowing();

    private static bool IsThere(Member member) => member.MemberData.CurrentProgress.Value >= 1;

    private void Reset()
    {
        (_save.StartDate, _save.IsOver) = (DateTime.MinValue, false);
        CurrencyHandler.SetResource(0, EmptyPurse);
    }

    private void DrawOpponents()
    {
        var opponents = _save.OpponentsSave;
        opponents.Opponents.Clear();
        for (var i = 0; i < Info.OpponentsCount; i++) opponents.Opponents.Add(new OpponentSave());
        Info.OpponentsSetup.SetupOpponents(Info, opponents);
        // The rivals are shuffled, so that the fastest one is not always in the same lane.
        Chance.Shuffle(opponents.Opponents);
        Info.OpponentsSetup.ApplyMembersFirstLaunch(opponents);
    }

    /// <summary>Finds a villager for a lane of the race that has nobody in it, or somebody who no longer lives here.</summary>
    private Villager Invite(OpponentsContainer people, OpponentSave saved)
    {
        if (people.Find(saved.Face) is { } known) return known;
        var villager = people.Draw(_save.OpponentsSave.Opponents.Select(static rival => rival.Face));
        saved.Face = villager.Look;
        return villager;
    }

    /// <summary>Lets the rivals fish for as long as the player has been there since the last look.</summary>
    private void MoveOpponents()
    {
        // The game may have closed just after the player reached the race's target: then the rivals move no more.
        if (IsThere(Player)) return;
        if (!CommonDateManager.CanLast(_save.StartDate, _save.ProgressDate)) _save.ProgressDate = _save.StartDate;
        var now = CommonDateManager.Instance.Now;
        var passed = now - _save.ProgressDate;
        // After an absence the race goes on from where it was, and also when the clock was set back.
        if (passed < TimeSpan.Zero || passed > LongestLook || !IsOnFarm || IsGreeted) _save.StartDate += passed;
        var time = OpponentCompetitionProgress(now);
        _save.ProgressDate = time < FirstFinish ? now : _save.StartDate + OpponentsTime * FirstFinish;
        time = Math.Min(time, FirstFinish);
        foreach (var rival in OpponentMembers) rival.RefreshProgress(time);
        _save.IsOver = _deadline.Value != DateTime.MinValue && now >= _deadline.Value;
    }

    /// <summary>The share of the rivals' time that has passed.</summary>
    private float OpponentCompetitionProgress(DateTime now) => (float)((now - _save.StartDate) / OpponentsTime);

    /// <summary>A rival who reached the race's target before the player's last catch has won.</summary>
    private void CountCatch()
    {
        RefreshCompetition();
        ReadPurse();
        RefreshCompetition();
    }

    private void ReadPurse()
    {
        if (!_save.IsOver) Player.MemberData.SetCurrentProgress((float)CurrencyHandler.Balance / Info.TargetValue);
    }
}
