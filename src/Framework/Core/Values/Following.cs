using System.Runtime.CompilerServices;

namespace Farmstead.Core;

/// <summary>
/// An object that lives from a beginning to an end, maybe again and again, and may listen to values meanwhile.
/// </summary>
public interface IFollower;

/// <summary>
/// A span of time within an object's life, such as that in which it shows one certain goal; the object ends it.
/// </summary>
public sealed class FollowPhase : IFollower;

/// <summary>
/// Lets whoever shows or uses a value follow it with one call: what a follower follows ends with it. Whoever ends followers
/// calls <see cref="StopFollowing"/> before their own last steps, so that nothing reaches them on the way out.
/// </summary>
public static class Following
{
    private static readonly ConditionalWeakTable<IFollower, List<Action>> Ends = [];

    extension(IFollower follower)
    {
        /// <summary>Hands a value to the handler now and at each change.</summary>
        public void Follow<T>(ChangeableValue<T> value, Action<T> handler) where T : struct
        {
            follower.Hear(value, handler);
            handler(value.Value);
        }

        /// <summary>Calls a handler now and at each change of a value.</summary>
        public void Follow<T>(ChangeableValue<T> value, Action handler) where T : struct
        {
            follower.Hear(value, handler);
            handler();
        }

        /// <summary>
        /// Hands the object that a watched value holds to the handler now, and each later object as soon as it takes the place.
        /// </summary>
        public void Follow<T>(ChangeableValueObject<T> value, Action<T?> handler) where T : class
        {
            follower.Hear(value, handler);
            handler(value.Value);
        }

        /// <summary>Calls a handler now, and again whenever the followed value is set to another object.</summary>
        public void Follow<T>(ChangeableValueObject<T> value, Action handler) where T : class
        {
            follower.Hear(value, handler);
            handler();
        }

        /// <summary>Calls a handler now and whenever one of several owners changes their part in a joint value.</summary>
        public void Follow<T>(RefreshedValues<T> values, Action handler)
        {
            follower.Hear(values, handler);
            handler();
        }

        /// <summary>Calls a handler now and at each signal.</summary>
        public void Follow(ActionsContainer signal, Action handler)
        {
            follower.Hear(signal, handler);
            handler();
        }

        /// <summary>Calls a handler now and whenever the answer of a condition may have changed.</summary>
        public void Follow(IReadOnlyList<CommonConditionBase> conditions, Action handler)
        {
            follower.Hear(conditions, handler);
            handler();
        }

        /// <summary>Hands each new content that a watched value gets to the handler, but not the present one.</summary>
        public void Hear<T>(ChangeableValue<T> value, Action<T> handler) where T : struct =>
            follower.Hear(value.OnValueChangedEvent, handler);

        /// <summary>Calls a handler at each later change of a value, but not yet for the value that it has now.</summary>
        public void Hear<T>(ChangeableValue<T> value, Action handler) where T : struct
        {
            Action<T> call = _ => handler();
            follower.Hear(value, call);
        }

        /// <summary>Hands each new object that a watched value gets to the handler, but not the present one.</summary>
        public void Hear<T>(ChangeableValueObject<T> value, Action<T?> handler) where T : class =>
            follower.Hear(value.OnValueChangedEvent, handler);

        /// <summary>Calls a handler whenever a watched value becomes another object, but not yet for the present one.</summary>
        public void Hear<T>(ChangeableValueObject<T> value, Action handler) where T : class
        {
            Action<T?> call = _ => handler();
            follower.Hear(value, call);
        }

        /// <summary>
        /// Calls a handler whenever an owner changes what it adds to a shared value, but not for what is there already.
        /// </summary>
        public void Hear<T>(RefreshedValues<T> values, Action handler)
        {
            values.OnValueRefreshed += handler;
            follower.AtEnd(() => values.OnValueRefreshed -= handler);
        }

        /// <summary>Calls a handler whenever a signal is raised from now on, but not at once.</summary>
        public void Hear(ActionsContainer signal, Action handler)
        {
            signal.Add(handler);
            follower.AtEnd(() => signal.Remove(handler));
        }

        /// <summary>Calls the handler at each signal with what the signal brings, until the follower ends.</summary>
        public void Hear<T>(ActionsContainer<T> signal, Action<T> handler)
        {
            signal.Add(handler);
            follower.AtEnd(() => signal.Remove(handler));
        }

        /// <summary>Calls a handler whenever the answer of a condition may have changed, but not now.</summary>
        public void Hear(IReadOnlyList<CommonConditionBase> conditions, Action handler)
        {
            // When the listener ends, the condition may already watch another thing, such as the next level, through another
            // controller.
            foreach (var controller in CommonConditionsUtils.Controllers(conditions))
            {
                controller.OnConditionRefresh += handler;
                follower.AtEnd(() => controller.OnConditionRefresh -= handler);
            }
        }

        /// <summary>Calls a handler at each click on a button, if there is such a button.</summary>
        public void Hear(Button? button, Action handler)
        {
            if (button is null) return;
            button.Clicked += handler;
            follower.AtEnd(() => button.Clicked -= handler);
        }

        /// <summary>
        /// Calls a handler once, now or as soon as all conditions hold; what becomes of them afterwards does not matter.
        /// </summary>
        public void Once(IReadOnlyList<CommonConditionBase> conditions, Action handler)
        {
            var waiting = new FollowPhase();
            follower.AtEnd(waiting.StopFollowing);
            waiting.Follow(conditions, () =>
            {
                if (!CommonConditionsUtils.IsConditionsSuccess(conditions)) return;
                waiting.StopFollowing();
                handler();
            });
        }

        /// <summary>
        /// Remembers how to undo what an object just did, such as listening to an event, and undoes it when the object ends.
        /// </summary>
        public void AtEnd(Action undo) => Ends.GetOrCreateValue(follower).Add(undo);

        /// <summary>Lets an object stop listening to everything that it follows.</summary>
        public void StopFollowing()
        {
            if (!Ends.TryGetValue(follower, out var ends)) return;
            // When an object stops listening to others, a step that fails must not keep the other steps from running. Any of
            // them may call this method again.
            for (var i = 0; i < ends.Count; i++) Listeners.Tell(ends[i], follower);
            ends.Clear();
        }
    }
}
