using Farmstead.Outside;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>
/// Lets plugged-in game controllers vibrate. They are looked for when somebody first asks: most machines have none, and looking
/// takes a while.
/// </summary>
internal sealed unsafe class GamepadHaptics : IHaptics, IDisposable
{
    private bool _isOpen;

    public bool IsPresent
    {
        get
        {
            var canVibrate = false;
            // A knock without strength tells whether a controller can vibrate at all.
            ForEach(gamepad => canVibrate |= SDL_RumbleGamepad((SDL_Gamepad*)gamepad, 0, 0, 0));
            return canVibrate;
        }
    }

    public void Play(ImpactFeedback impact, float strength)
    {
        var (slow, quick, milliseconds) = Strength(impact);
        var most = strength * ushort.MaxValue;
        ForEach(gamepad => SDL_RumbleGamepad((SDL_Gamepad*)gamepad, (ushort)(slow * most), (ushort)(quick * most), milliseconds));
    }

    public void Dispose()
    {
        if (_isOpen) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        _isOpen = false;
    }

    /// <summary>How strong the heavy, slow motor and the light, quick one of a controller turn, and for how long.</summary>
    private static (float Slow, float Quick, uint Milliseconds) Strength(ImpactFeedback impact) => impact switch
    {
        ImpactFeedback.Selection => (0, 0.15f, 20),
        ImpactFeedback.Light => (0, 0.3f, 30),
        ImpactFeedback.Medium => (0.25f, 0.4f, 50),
        ImpactFeedback.Heavy => (0.7f, 0.5f, 80),
        ImpactFeedback.Success => (0.35f, 0.6f, 140),
        ImpactFeedback.Warning => (0.5f, 0.3f, 160),
        ImpactFeedback.Failure => (0.7f, 0.2f, 220),
        _ => default,
    };

    private void ForEach(Action<nint> call)
    {
        if (!_isOpen) _isOpen = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        using var plugged = SDL_GetGamepads();
        for (var i = 0; i < (plugged?.Count ?? 0); i++)
        {
            // One that is open already only comes back: controllers stay open until the game ends.
            var gamepad = SDL_GetGamepadFromID(plugged![i]);
            if (gamepad == null) gamepad = SDL_OpenGamepad(plugged[i]);
            if (gamepad != null) call((nint)gamepad);
        }
    }
}
