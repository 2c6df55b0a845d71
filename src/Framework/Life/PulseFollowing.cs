using Farmstead.Core;

namespace Farmstead.Life;

/// <summary>Lets an object, such as a screen, listen to the game's clock until that object's life ends.</summary>
public static class PulseFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls a handler each time that another second of real time has passed, until the follower ends.</summary>
        public void EverySecond(Action handler)
        {
            // Whoever hears the game's clock beat must leave the same clock object later: after a restart there may be another
            // one.
            var pulse = MainGameBehaviour.Instance;
            pulse.OftenUpdateEvent += handler;
            follower.AtEnd(() => pulse.OftenUpdateEvent -= handler);
        }

        /// <summary>Calls a handler whenever the game comes back from the background, until the follower ends.</summary>
        public void HearReturn(Action handler)
        {
            var pulse = MainGameBehaviour.Instance;
            Action<bool> call = isPaused =>
            {
                if (!isPaused) handler();
            };
            pulse.ApplicationPauseEvent += call;
            follower.AtEnd(() => pulse.ApplicationPauseEvent -= call);
        }
    }
}
