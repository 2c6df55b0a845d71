using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>The part of a level that brings visitors, and says where they arrive.</summary>
public static class VisitorsLevel
{
    extension(Level level)
    {
        /// <summary>The critic's part of the level; none where she never visits.</summary>
        public VipDirector? VipDirector => level.Find<VipDirector>();

        /// <summary>The investor's part of the level; none where he never visits.</summary>
        public InvestorDirector? InvestorDirector => level.Find<InvestorDirector>();

        /// <summary>The mat for deliveries; none in a level where nobody can be hired.</summary>
        public DeliveryMat? DeliveryMat => level.Find<DeliveryMat>();

        /// <summary>Whether another visitor is talking to the player just now, so that this one has to be silent.</summary>
        public bool HasOtherSpeaker(IIdleCharacterController visitor) =>
            (level.VipDirector is { IsSpeaking: true } critic && critic != visitor)
            || (level.InvestorDirector is { IsSpeaking: true } investor && investor != visitor);

        private T? Find<T>() where T : class
        {
            for (var i = 0; i < level.LevelComponents.Count; i++)
                if (level.LevelComponents[i] is T found) return found;
            return null;
        }
    }
}
