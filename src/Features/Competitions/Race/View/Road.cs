using System.Globalization;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// A lane of the race with somebody's boat. Whoever comes to look sees the boat bring in its last catch. It never goes faster than
/// it can, however far it is behind.
/// </summary>
public sealed class Road : Component
{
    private const string Fish = "fish";
    private const string Cheer = "cheer";
    private const string Grumble = "grumble";

    /// <summary>The share of a fish's way that is still to go when the player comes to look: the fish counts already.</summary>
    private const float LastStretch = 0.45f;

    [Authored] private MemberView _figure = null!;

    [Authored] private SceneObject _boat = null!;

    /// <summary>The boat's way from the start to the target: up the lake, or across it.</summary>
    [Authored] private Vector2 _way;

    /// <summary>What the figure in the boat does.</summary>
    [Authored] private StateContainer _statesContainer = null!;

    [Authored] private TextUniversal _countText = null!;
    [Authored] private Image _medal = null!;

    /// <summary>The place's medal on the sign at the end of the lane; none where only the boat carries one.</summary>
    [Authored] private Image? _signMedal;

    /// <summary>The wake behind a boat that has left the bank.</summary>
    [Authored] private SceneObject _wake = null!;

    /// <summary>Plays when the boat's place changes.</summary>
    [Authored] private DynamicUiElementsSequence _medalNews = null!;

    /// <summary>Lets the boat appear in its lane.</summary>
    [Authored] private DynamicUiElementsSequence _arrival = null!;

    private readonly StatesController _states = new();
    private int _writtenCount = -1;

    /// <summary>Whose boat it is; none while the lane is empty.</summary>
    public Member? Member { get; private set; }

    /// <summary>Whether everybody still waits for the start.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>Whether the boat is in its lane.</summary>
    public bool IsThere => _boat.Active;

    public float Shown => Member!.MemberData.VisualProgress.Value;

    /// <summary>How much of the race's currency one sees that the boat has.</summary>
    public int ShownCount => (int)MathF.Round(Shown * Member!.Race.TargetValue);

    /// <summary>Whether the boat has come as far as its catch has brought it.</summary>
    public bool HasArrived => Shown >= Real;

    /// <summary>The share of the way that the boat can go in a second.</summary>
    public float ActionSpeed => _statesContainer.States.OfType<MemberStateData>().Max(static state => state.ActionSpeed);

    private float Real => Member!.MemberData.CurrentProgress.Value;

    /// <param name="isWaiting">Whether the race has still to start.</param>
    public void Initialize(Member member, bool isWaiting = false)
    {
        Clear();
        (Member, _writtenCount, IsWaiting) = (member, -1, isWaiting);
        _figure.Initialize(member);
        SwitchVisualActivity(true);
        member.MemberData.VisualProgress.Value = Math.Max(Shown, Real - LastStretch / member.Race.TargetValue);
        Place();
        _states.Initialize();
    }

    public void Clear()
    {
        if (Member is not null) _states.Dispose();
        Member = null;
    }

    public void Play(string animation) => _figure.Play(animation);

    /// <summary>Moves the boat by a share of the way, but never further than its catch has brought it.</summary>
    public void Move(float share)
    {
        Member!.MemberData.VisualProgress.Value = Math.Min(Real, Shown + share);
        Place();
    }

    /// <summary>Lets the boat come, or takes it away.</summary>
    public void SwitchVisualActivity(bool isThere) => _boat.Active = isThere;

    public void Arrive()
    {
        SwitchVisualActivity(true);
        _arrival.AnimateShow();
    }

    /// <summary>Puts the boat a little before the target, to show the last stretch once more.</summary>
    public void GoBack(float progress)
    {
        Member!.MemberData.VisualProgress.Value = progress;
        Place();
    }

    public void PlayCheer() => _figure.Play(Cheer);

    public void SwitchMedal(bool isShown)
    {
        _medal.Object.Active = isShown;
        if (_signMedal is not null) _signMedal.Object.Active = isShown;
    }

    /// <summary>Shows which place the boat has now.</summary>
    /// <param name="place">From 0.</param>
    /// <param name="isBetter">None when nobody was overtaken.</param>
    public void ShowPlace(int place, Sprite medal, bool? isBetter)
    {
        _medal.Sprite = medal;
        if (_signMedal is not null) _signMedal.Sprite = medal;
        if (isBetter is null) return;
        _medalNews.AnimateShow();
        _figure.PlayOnce(isBetter.Value ? Cheer : Grumble, Fish);
    }

    protected override void OnCreated()
    {
        _states.OnStateCreateEvent += state => ((MemberState)state).Setup(this);
        _states.Create(_statesContainer);
    }

    protected override void OnUpdate()
    {
        if (Member is not null && !IsWaiting) _states.Update(Clock.Delta);
    }

    private void Place()
    {
        // A boat that is shown further than the new race has come starts again at the bank.
        if (Shown > Real) Member!.MemberData.RefreshVisualForce();
        var way = Shown * _way;
        _boat.Rectangle!.AnchoredPosition = way;
        // Nearer to the bank, the boat's wake would lie on the boards of the jetty.
        _wake.Active = way.Length() > _wake.Rectangle!.Size.Y / 2;
        if (ShownCount == _writtenCount) return;
        _writtenCount = ShownCount;
        _countText.SetText(_writtenCount.ToString(CultureInfo.InvariantCulture), false);
    }
}
