namespace Farmstead.Engine;

/// <summary>Plays tweens one after the other and side by side, on the clock of the outermost sequence.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Item> _items = [];
    private double _length;
    private int _pass;

    internal Sequence() : base(0) { }

    /// <summary>Seconds of one loop of the sequence. A sequence with an endless item has no end.</summary>
    public override float Duration => (float)(HasBegun ? _length : Arrange());

    /// <summary>Adds a tween to the sequence that starts when everything before has ended.</summary>
    public Sequence Append(Tween tween) => Add(tween, joins: false);

    /// <summary>Adds a tween to the sequence that starts together with the item added just before.</summary>
    public Sequence Join(Tween tween) => Add(tween, joins: true);

    public Sequence AppendWait(float seconds) => Append(Wait(seconds));

    public Sequence AppendCall(Action call) => Append(Wait(0, call));

    private protected override void ReadStart() => _length = Arrange();

    private protected override void PlaceAtStart()
    {
        _length = Arrange();
        _pass = 0;
        Return();
    }

    private protected override void Place(double running, bool isEnd)
    {
        var life = Life;
        while (Loops != 1 && running >= _length * (_pass + 1) - TimedWait.Tolerance && _pass + 1 != Loops)
        {
            Finish(life);
            if (HasChangedSince(life)) return;
            _pass++;
            Return();
            // An animation sequence that takes no time begins anew only once a frame, or this method would never end.
            if (_length <= TimedWait.Tolerance) return;
        }
        if (isEnd) Finish(life);
        else GoTo(_pass == 0 ? running : running - _length * _pass, life);
    }

    private Sequence Add(Tween tween, bool joins)
    {
        if (HasBegun)
            throw new InvalidOperationException(
                "This sequence runs already: put everything into it in the frame that builds it.");
        if (tween.Owner is not null)
            throw new InvalidOperationException("This tween stands in a sequence already: build another one.");
        tween.Owner = this;
        _items.Add(new Item(tween, joins));
        return this;
    }

    /// <summary>
    /// Finds when each animation in a sequence starts: delays and time scales may change until the sequence does.
    /// </summary>
    private double Arrange()
    {
        double start = 0, end = 0;
        foreach (var item in _items)
        {
            if (!item.Joins) start = end;
            item.Start = start;
            end = Math.Max(end, start + item.Tween.Length);
        }
        return end;
    }

    private void GoTo(double time, int life)
    {
        foreach (var item in _items)
        {
            if (time < item.Start - TimedWait.Tolerance) return;
            item.Tween.GoTo((time - item.Start) * item.Tween.TimeScale);
            if (HasChangedSince(life)) return;
        }
    }

    private void Finish(int life)
    {
        foreach (var item in _items)
        {
            item.Tween.Complete();
            if (HasChangedSince(life)) return;
        }
    }

    private void Return()
    {
        for (var i = _items.Count - 1; i >= 0; i--) _items[i].Tween.Rewind();
    }

    private sealed class Item(Tween tween, bool joins)
    {
        public Tween Tween { get; } = tween;

        public bool Joins { get; } = joins;

        public double Start { get; set; }
    }
}
