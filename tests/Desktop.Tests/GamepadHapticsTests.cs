/*
 * Plugs a virtual gamepad into SDL and checks what its motors are told. SDL calls Feel for each
 * rumble, Feel notes both strengths in Felt, and the test compares them.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Farmstead.Outside;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed unsafe class GamepadHapticsTests
{
    /// <summary>
    /// Static, because the native callback has no instance to write to.
    /// </summary>
    private static readonly List<(ushort Slow, ushort Quick)> Felt = [];

    [Fact]
    public void AControllerThatIsPluggedInLaterFeelsEachKnock()
    {
        using var haptics = new GamepadHaptics();
        // Played before the virtual pad is there: this must not throw or spoil later knocks.
        haptics.Play(ImpactFeedback.Heavy, 1);
        var plugged = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = 6, nbuttons = 15, Rumble = &Feel,
        };
        var id = SDL_AttachVirtualJoystick(&plugged);
        Assert.True(haptics.IsPresent);
        // Emptied so that entry 0 is the heavy knock and entry 1 the light one.
        Felt.Clear();
        haptics.Play(ImpactFeedback.Heavy, 1);
        haptics.Play(ImpactFeedback.Light, 1);
        Assert.True(Felt[0].Slow > Felt[1].Slow && Felt[1].Quick > 0);
        SDL_DetachVirtualJoystick(id);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Feel(nint data, ushort slow, ushort quick)
    {
        Felt.Add((slow, quick));
        return true;
    }
}
