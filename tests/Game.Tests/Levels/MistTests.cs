/*
 * Follows the fog of a beach level: dense on arrival, gone after a long step, dense again on the
 * next visit, and switched off in the meadow.
 */
using Farmstead.Core;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class MistTests
{
    private static Fog Fog => RendererUtils.CurrentFogConfiguration;

    [Fact]
    public void TheMistOfTheBeachLiftsAndDoesNotComeAlong()
    {
        using var player = Player.At("shore4moon");
        Assert.True(Fog is { IsOn: true, Density: > 0.5f });
        player.Step(30);
        Assert.Equal(0, Fog.Density);
        player.Visit("shore4moon");
        Assert.True(Fog.Density > 0.5f);
        player.Visit("meadow1");
        player.Step(1);
        Assert.False(Fog.IsOn);
    }
}
