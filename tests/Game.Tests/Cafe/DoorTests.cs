/*
 * Puts a door, two guests and a cart at one spot and reads how many the door counts after each
 * step. Only objects on the Character layer are expected to count.
 */
using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class DoorTests : IDisposable
{
    private readonly TestContent _content = new TestContent()
        .With("Door", """{ "with": [ "Door", { "class": "BoxCollider", "isTrigger": true, "size": [2, 2] } ] }""")
        .With("Guest", """{ "layer": "Character", "with": [ "BoxCollider" ] }""")
        .With("Cart", """{ "with": [ "BoxCollider" ] }""");

    public void Dispose() => _content.Dispose();

    [Fact]
    public void ADoorCountsWhoStandsInIt()
    {
        _content.Game.Step();
        var door = Make("Door").Get<Door>()!;
        Make("Cart");
        var (ada, ben) = (Make("Guest"), Make("Guest"));
        // The cart has a collider too, but not the layer, so three objects in the door make two.
        Assert.Equal(2, Count());

        ada.Transform.Position = new Vector3(9, 0, 0);
        Assert.Equal(1, Count());
        // Nobody who disappears in the door keeps it open.
        ben.Active = false;
        Assert.Equal(0, Count());

        // The game must step before EnterCount is read, so that the door takes in what was moved
        // or switched off.
        int Count()
        {
            _content.Game.Step();
            return door.EnterCount;
        }
    }

    private static SceneObject Make(string template) => Content.Load<SceneObject>(template)!.Instantiate();
}
