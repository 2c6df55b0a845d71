using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Outside;

/// <summary>
/// Signs in by providers that send the player to another program for the proof: however often they are asked, there is one
/// question, and it also ends when the player comes back without an answer.
/// </summary>
public sealed class AuthLoginHelper : IFollower, IDisposable
{
    private const int PatienceMilliseconds = 1000;

    private readonly Action _refresh;
    private Signal<bool>? _login;

    /// <param name="refresh">Finds out whether there is a proof of who the player is.</param>
    /// <param name="hasChecker">Whether to look every second, since the player may sign in or out elsewhere.</param>
    public AuthLoginHelper(Action refresh, bool hasChecker = false)
    {
        _refresh = refresh;
        MainGameBehaviour.Instance.ApplicationPauseEvent += OnPause;
        refresh();
        if (hasChecker) this.EverySecond(refresh);
    }

    /// <summary>The sign-in that the player was asked for last; the task ends with it.</summary>
    public Task LoginTask => _login?.Task ?? Task.CompletedTask;

    /// <summary>Begins a sign-in; false while the player is being asked already.</summary>
    public bool TryLogin()
    {
        if (_login is not null) return false;
        _login = new Signal<bool>();
        return true;
    }

    /// <summary>Ends the sign-in when the player has answered, or will not.</summary>
    public void FinishLogin()
    {
        _refresh();
        var login = _login;
        _login = null;
        login?.Set(true);
    }

    public void Dispose()
    {
        this.StopFollowing();
        MainGameBehaviour.Instance.ApplicationPauseEvent -= OnPause;
    }

    private void OnPause(bool isPaused)
    {
        if (!isPaused) FinishSoon().Forget();
    }

    private async Task FinishSoon()
    {
        await Clock.Delay(PatienceMilliseconds);
        FinishLogin();
    }
}
