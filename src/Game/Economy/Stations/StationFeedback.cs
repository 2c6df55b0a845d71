using Farmstead.Audio;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What the player sees, hears and feels when a station gets better.</summary>
[Authored]
public sealed class StationFeedback
{
    /// <summary>How far above the station's roof the words about a delivery appear, in units of the level.</summary>
    private const float AboveRoof = 0.75f;

    /// <summary>How far the words about a delivery reach up from their place.</summary>
    private const float NoteHeight = 0.35f;

    /// <summary>How far the words about a delivery reach to each side.</summary>
    private const float NoteHalfWidth = 1.2f;

    /// <summary>How far news on the screen reach down from the money in a wide window.</summary>
    private const float News = 0.9f;

    /// <summary>Words that had to come down by more than this would lie over the station's level.</summary>
    private const float Lowered = 0.3f;

    /// <summary>Springs up when the player builds it.</summary>
    [Authored] private DynamicUiElementsSequence? _buildSequence;

    /// <summary>Felt and heard when the station is built.</summary>
    [Authored] private GameImpactInfo _buildImpact = new();

    /// <summary>Felt and heard at a new level.</summary>
    [Authored] private GameImpactInfo _levelImpact = new();

    /// <summary>Parts of the station that hop each time that the player raises it by a level.</summary>
    [Authored] private List<Springy> _hopping = [];

    /// <summary>Felt and heard at a new grade.</summary>
    [Authored] private GameImpactInfo _gradeImpact = new();

    /// <summary>Felt and heard at a new grade when luck has multiplied its gems.</summary>
    [Authored] private GameImpactInfo _gradeMultiplyImpact = new();

    /// <summary>Shows by how much luck has multiplied the gems.</summary>
    [Authored] private AnimatedNumberInfoUiElement? _extraGemsRewardAnimation;

    [Authored(Text = true)] private string _extraGemsRewardTextFormat = "x{0}";

    /// <summary>Tells what was in the first delivery.</summary>
    [Authored] private AnimatedNumberInfoUiElement? _spotAnimation;

    /// <summary>Said over a station that gets its first workplace, and can begin to work.</summary>
    [Authored(Text = true)] private string _firstSpotText = "";

    /// <summary>
    /// Explains a station that works in a way of its own as soon as it has its first workplace; empty for all others.
    /// </summary>
    [Authored(Text = true, Optional = true)] private string _firstSpotNews = "";

    public void Built()
    {
        _buildImpact.Impact();
        _buildSequence?.AnimateShow();
    }

    /// <param name="progress">The share of the way to the next grade that is behind.</param>
    public void NewLevel(float progress)
    {
        Hop();
        if (_levelImpact.SfxUnit?.GetExt<AudioClimbExt>() is { } climb) climb.Progress = progress;
        _levelImpact.Impact();
    }

    public void NewGrade()
    {
        Hop();
        _gradeImpact.Impact();
    }

    /// <param name="gems">Where the player saw the gems of the station's grade, if anywhere.</param>
    public void NewGradeWithLuck(Vector3? gems)
    {
        Hop();
        _gradeMultiplyImpact.Impact();
        if (_extraGemsRewardAnimation is null || gems is not { } place) return;
        var text = Texts.Format(_extraGemsRewardTextFormat, ProfitService.Instance.Config.StationGetRewardMultiplier);
        LocalUtils.PlayLocalAnimatedNumber(_extraGemsRewardAnimation, place).SetResultText(text);
    }

    /// <summary>
    /// Tells above the stall that its first workplace has been taken out of its box. Of further ones the station's window has told
    /// with the star that brought them.
    /// </summary>
    public void Unpacked(StationContainer station)
    {
        if (station.EntitiesCount > 1) return;
        if (_firstSpotNews.Length > 0)
            ToastManager.Instance.ShowToast(new TextualToastInfo { Text = _firstSpotNews, DelayToHide = 4, WaitsForCalm = true });
        if (_spotAnimation is null) return;
        // The words about the delivery appear above the sign with the level on the stall's roof: everybody wants to see the
        // new stall.
        var (stall, depth) = (station.TapArea.Stall, station.Transform.Position.Z);
        var above = new Vector3(stall.Center.X, stall.Max.Y + AboveRoof, depth);
        var place = LevelEdges.KeepBelowGoal(above, NoteHeight + (Screen.IsWide ? News : 0));
        // Between the buttons there is no room for words above a stall at the edge: they would stand over its neighbour. They lie on
        // the stall itself then, as they do where the stall is close to the upper edge.
        var seen = LevelEdges.KeepSeen(place, NoteHalfWidth + LevelEdges.FindButtons(place.Y + NoteHeight));
        if (Math.Abs(seen.X - place.X) > stall.Width / 4 || above.Y - place.Y > Lowered) place.Y = stall.Center.Y;
        LocalUtils.PlayLocalAnimatedNumber(_spotAnimation, place, GameContainer.Instance.DefaultUiSpawnObjectsRoot)
            .SetResultText(_firstSpotText);
    }

    public void Close() => _buildSequence?.Close();

    private void Hop()
    {
        foreach (var part in _hopping) part.Swell();
    }
}
