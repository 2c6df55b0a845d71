/*
 * Tests deep and shallow copies on a small object graph. The basket refers to itself and holds one
 * list twice, so a deep copy has to keep shared references shared within the copy and still part
 * from the source.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

/// <summary>A basket that no content file describes.</summary>
public sealed class CopyTests
{
    [Fact]
    public void ACopyHoldsEverythingButTheListeners()
    {
        var calls = 0;
        // The parameterless constructor would give 1 handle and a new egg weighs 1, so 3 and 7 can
        // only come from copied state.
        var basket = new Basket(3) { Eggs = [new Egg { Weight = 7 }] };
        basket.Self = basket;
        basket.SameEggs = basket.Eggs;
        basket.Emptied += () => calls++;

        var deep = SystemUtils.MakeDeepCopy(basket);
        Assert.Equal((3, 7), (deep.Handles, deep.Eggs[0].Weight));
        Assert.Same(deep, deep.Self);
        Assert.Same(deep.Eggs, deep.SameEggs);
        Assert.NotSame(basket.Eggs[0], deep.Eggs[0]);
        // Emptying the copy must neither call the source's listener nor touch the source's list.
        deep.Empty();
        Assert.Equal((0, 1), (calls, basket.Eggs.Count));

        var shallow = SystemUtils.MakeCopy(basket);
        Assert.Equal(3, shallow.Handles);
        Assert.Same(basket.Eggs, shallow.Eggs);
    }

    private sealed class Basket(int handles)
    {
        public Basket() : this(1) { }

        public event Action? Emptied;

        public int Handles => handles;

        public List<Egg> Eggs { get; set; } = [];

        public List<Egg>? SameEggs { get; set; }

        public Basket? Self { get; set; }

        public void Empty()
        {
            Eggs.Clear();
            Emptied?.Invoke();
        }
    }

    private sealed class Egg
    {
        public int Weight { get; set; } = 1;
    }
}
