/*
 * Translates SDL key codes into the game's own keys through one fixed table, which is only read
 * through a lookup.
 */
using SDL;

namespace Farmstead.Window;

/// <summary>What the keys of a keyboard mean to the game.</summary>
internal static class KeyMap
{
    /// <summary>
    /// One key may carry several meanings at once: Escape gives both Back and Cancel.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Key[]> Meanings = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = [Key.Back, Key.Cancel],
        [SDL_Keycode.SDLK_AC_BACK] = [Key.Back, Key.Cancel],
        [SDL_Keycode.SDLK_RETURN] = [Key.Submit],
        [SDL_Keycode.SDLK_KP_ENTER] = [Key.Submit],
        [SDL_Keycode.SDLK_LEFT] = [Key.Left],
        [SDL_Keycode.SDLK_RIGHT] = [Key.Right],
        [SDL_Keycode.SDLK_UP] = [Key.Up],
        [SDL_Keycode.SDLK_DOWN] = [Key.Down],
        [SDL_Keycode.SDLK_BACKSPACE] = [Key.Erase],
        [SDL_Keycode.SDLK_DELETE] = [Key.Delete],
        [SDL_Keycode.SDLK_HOME] = [Key.Home],
        [SDL_Keycode.SDLK_END] = [Key.End],
    };

    /// <summary>
    /// A key without an entry gives an empty array, not null; otherwise the table's own array is
    /// returned, so callers must not change it.
    /// </summary>
    public static Key[] MeaningsOf(SDL_Keycode key) => Meanings.TryGetValue(key, out var keys) ? keys : [];
}
