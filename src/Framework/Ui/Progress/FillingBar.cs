namespace Farmstead.Ui;

/// <summary>A bar that fills up step by step: what is new shines at once, and the filling follows.</summary>
public sealed class FillingBar : Component
{
    [Authored] private Image _filling = null!;

    /// <summary>The picture behind the filling of a bar, seen where the filling has yet to come.</summary>
    [Authored] private Image _news = null!;

    /// <summary>Seconds that a progress bar takes to fill.</summary>
    [Authored] private float _fillTime = 0.6f;

    /// <summary>Seconds in which a bar fills up what is missing when it is completed.</summary>
    [Authored] private float _completeTime = 0.2f;

    private Tween? _motion;

    /// <summary>Sets the bar to an amount at once, without any animation.</summary>
    public void Put(float amount)
    {
        _motion?.Kill();
        _filling.Amount = _news.Amount = amount;
    }

    public void FillTo(float amount)
    {
        // A smaller amount lets the progress bar begin anew, maybe before the player has seen it full.
        if (amount < _filling.Amount) Put(0);
        Fill(amount, _fillTime);
    }

    /// <summary>Fills the progress bar up to its end, and begins anew.</summary>
    public void Complete() => Fill(1, _completeTime).OnComplete(() => Put(0));

    private Tween Fill(float amount, float seconds)
    {
        _motion?.Kill();
        _news.Amount = amount;
        return _motion = Tween.To(() => _filling.Amount, value => _filling.Amount = value, amount, seconds)
            .InRealTime().WithTag(Object);
    }
}
