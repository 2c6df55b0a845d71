using System.Collections;
using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>What a postcard says.</summary>
[Authored]
public sealed class Postcard
{
    public Sprite Picture { get; set; } = null!;

    [Authored(Text = true)] public string Title { get; set; } = "";

    [Authored(Text = true)] public string Text { get; set; } = "";
}

/// <summary>
/// A postcard that is looked at for some seconds and then goes by itself. Whoever closes it before has not watched it.
/// </summary>
public sealed class AdvertPopup : PopupBase
{
    /// <summary>
    /// The postcards that the advert window shows in turn. A new start of the game goes on with the next one.
    /// </summary>
    [Authored] private List<Postcard> _postcards = [];

    [Authored] private int _seconds = 5;
    [Authored] private Image _picture = null!;

    /// <summary>The button over the postcard's picture, for a look from nearby.</summary>
    [Authored] private Button _pictureButton = null!;
    [Authored] private TextUniversal _title = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>Counts the seconds for which the postcard is still to be looked at.</summary>
    [Authored] private TextUniversal _countdown = null!;

    /// <summary>The explanation of such postcards for a player who has never read one.</summary>
    [Authored] private SceneObject _explanation = null!;

    public bool IsWatched { get; private set; }

    /// <summary>Whether the player has pressed the postcard's picture.</summary>
    public bool IsClicked { get; private set; }

    protected override void PreShowImpl()
    {
        (IsWatched, IsClicked) = (false, false);
        var adverts = AdvertisementManager.Instance;
        _explanation.Active = adverts.RewardShowsCount + adverts.InterShowsCount <= 1;
        var card = _postcards[StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PostcardsCount++ % _postcards.Count];
        _picture.Sprite = card.Picture;
        _title.SetText(card.Title, true);
        _text.SetText(card.Text, true);
    }

    protected override void ShowImpl()
    {
        this.Hear(_pictureButton, () => IsClicked = true);
        StartRoutine(CountDown());
    }

    protected override void HideImpl() => StopRoutines();

    private IEnumerator CountDown()
    {
        for (var left = _seconds; left > 0; left--)
        {
            _countdown.SetText("{0}", left);
            yield return Wait.RealSeconds(1);
        }
        IsWatched = true;
        ClosePopup();
    }
}
