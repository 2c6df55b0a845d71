using Farmstead.Core;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class MistTests
{
    private static Fog Fog => RendererUtils.CurrentFogConfiguration;

    [Fact]
    public void TheMistOfTheBeachLiftsAndDoesNotComeAlong()
    {
        using var place = new VisitedPlace(20);
        Assert.True(Fog is { IsOn: true, Density: > 0.5f });
        place.Step(30);
        Assert.Equal(0, Fog.Density);
        place.GoTo(20);
        Assert.True(Fog.Density > 0.5f);
        place.GoTo(1);
        place.Step(1);
        Assert.False(Fog.IsOn);
    }
}
