using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Lets an object listen to what becomes of the interface as a whole, until that object's life ends.</summary>
public static class WindowFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls a handler whenever a screen or popup was shown or hidden.</summary>
        public void HearWindows(Action handler)
        {
            var screens = ScreensManager.Instance;
            screens.OnAnyShowHide += handler;
            follower.AtEnd(() => screens.OnAnyShowHide -= handler);
        }

        /// <summary>Calls a handler whenever the game's screen has got another size.</summary>
        public void HearScreenSize(Action handler)
        {
            var screens = ScreensManager.Instance;
            screens.OnScreenRefresh += handler;
            follower.AtEnd(() => screens.OnScreenRefresh -= handler);
        }
    }
}
