using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>Members of a race who stand in their places, such as on a podium.</summary>
[Authored]
public sealed class MembersLocationView
{
    /// <summary>
    /// The figures by their places in the race, the first place first. Members in later places are not shown.
    /// </summary>
    public List<MemberView> Places { get; set; } = [];

    /// <summary>What members of the race do in each place; the last animation serves all further places.</summary>
    public List<string> Animations { get; set; } = [];

    public void CreateMembers(IReadOnlyList<Member> members)
    {
        for (var i = 0; i < Places.Count; i++)
        {
            Places[i].Initialize(members[i]);
            Places[i].Play(Animations.GetElementSafeByIndex(i, takeNearest: true));
        }
    }
}
