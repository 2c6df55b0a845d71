namespace Farmstead.Engine;

/// <summary>A text that is shown in the interface or in the level.</summary>
public sealed class Text : Graphic, ILayoutElement
{
    /// <summary>The least size to which letters shrink to fit; see <see cref="Fits"/>.</summary>
    private const float SmallestFit = 26;

    [Authored(Text = true, Optional = true)] private string _text = "";
    [Authored(Least = 1, Most = 200)] private float _size = 34;
    [Authored] private bool _wraps = true;
    [Authored] private bool _fits = true;
    [Authored] private bool _joinsLetters = true;

    private readonly TextLayout _layout = new();
    private readonly TextPainter _painter = new();
    private Font? _font;
    private string? _written;
    private bool _isRead;
    private Vector2? _fittedFor;
    private float _fittedSize;

    /// <summary>
    /// As it is written. A content file gives a key of the language files, or words as they are; what code sets is shown as it
    /// is.
    /// </summary>
    public string Value
    {
        get => _written ?? _text;
        set
        {
            if (_written == value) return;
            _written = value;
            Reread();
        }
    }

    /// <summary>The words as they are shown, in the player's language.</summary>
    public string Words => _written ?? (_text.Length > 0 ? Texts.Get(_text) : "");

    /// <summary>
    /// Keeps what players type as it is: with invisible spaces it is never read as a tag, the key of a text or a number, whose
    /// point another language would write as a comma.
    /// </summary>
    public static string AsTyped(string typed)
    {
        var words = typed.Replace("<", "<\u200B").Replace(".", "\u200B.");
        return Texts.Has(words) ? $"\u200B{words}" : words;
    }

    public Font Font
    {
        get => _font ?? Font.Main;
        set
        {
            _font = value;
            Reread();
        }
    }

    /// <summary>
    /// The height of a letter with its room, in canvas units; the largest size if the text fits itself into its area.
    /// </summary>
    public float Size
    {
        get => _size;
        set
        {
            if (_size == value) return;
            _size = value;
            Refit();
        }
    }

    [Authored] public TextAlign Align { get; set; }

    /// <summary>A second, wider letter beneath each one; transparent for none.</summary>
    [Authored] public Color Outline { get; set; } = Color.Clear;

    /// <summary>How wide the outline is, as a share of the letters' size.</summary>
    [Authored] public float OutlineWidth { get; set; } = 0.16f;

    /// <summary>Goes on in a new line where the rectangle ends.</summary>
    public bool Wraps
    {
        get => _wraps;
        set
        {
            _wraps = value;
            Refit();
        }
    }

    /// <summary>Makes the letters smaller until everything finds room.</summary>
    public bool Fits
    {
        get => _fits;
        set
        {
            _fits = value;
            Refit();
        }
    }

    /// <summary>
    /// Whether letters are joined as their script wants it; off for texts whose letters were joined and put in visual order
    /// before.
    /// </summary>
    public bool JoinsLetters
    {
        get => _joinsLetters;
        set
        {
            if (_joinsLetters == value) return;
            _joinsLetters = value;
            Reread();
        }
    }

    /// <summary>Places the letters from right to left, in the order given.</summary>
    public bool RightToLeft { get; set; }

    public bool StruckThrough { get; set; }

    /// <summary>Colours for the corners of each letter, in place of the one colour.</summary>
    public TextGradient? Gradient { get; set; }

    /// <summary>The colour given here wins over tags in the words.</summary>
    public bool OverridesTags { get; set; }

    /// <summary>The colour also tints inline pictures.</summary>
    public bool TintsSprites { get; set; }

    /// <summary>The width of the text without wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Wrap(float.PositiveInfinity);
            return _layout.Width * _size;
        }
    }

    /// <summary>The height of the text at the rectangle's width.</summary>
    public float PreferredHeight
    {
        get
        {
            Wrap(WidthFor(_size));
            return _layout.Lines.Length * TextLayout.LineHeight * _size;
        }
    }

    /// <summary>The size in which the letters are shown.</summary>
    public float FittedSize => FitInto(Rectangle.Size);

    /// <summary>Whether everything finds room, in smaller letters if need be.</summary>
    public bool IsWhole => HasRoom(FittedSize, Rectangle.Size);

    public LayoutSize GetLayoutSize(int axis) => new(-1, axis == 0 ? PreferredWidth : PreferredHeight, -1);

    // A text listens for changes of the language for good: pooled texts come and go all the time, and each new listener costs
    // a copy of the list of all others.
    protected internal override void OnCreated() => EngineHost.Current.Texts.LanguageChanged += Reread;

    protected internal override void OnEnabled() => Reread();

    protected internal override void OnFormChanged() => Reread();

    protected internal override void OnDestroyed() => EngineHost.Current.Texts.LanguageChanged -= Reread;

    protected internal override void Draw(Painter painter)
    {
        // Letters may stand out of the text's rectangle, but not by much more than their own size.
        var room = new Vector2(Math.Max(Rectangle.Size.X, 4 * _size), Math.Max(Rectangle.Size.Y, 2 * _size));
        if (!painter.Sees(new Area(Rectangle.Area.Center - room, room * 2))) return;
        var size = FittedSize;
        if (_layout.Letters.Length > 0) _painter.Draw(painter, this, _layout, size);
    }

    private void Reread()
    {
        _isRead = false;
        Refit();
    }

    private void Refit()
    {
        _fittedFor = null;
        if (IsRunning) Layout.Mark(Rectangle);
    }

    private void Wrap(float width)
    {
        if (!_isRead) _layout.Read(Words, Font, _joinsLetters);
        _isRead = true;
        _fittedFor = null;
        _layout.Wrap(width);
    }

    /// <summary>How wide a line may be, measured in letters of the given size. A rectangle without width sets no limit.</summary>
    private float WidthFor(float size) => _wraps && Rectangle.Size.X > 0 ? Rectangle.Size.X / size : float.PositiveInfinity;

    /// <summary>Breaks the words into lines for the rectangle and gives the size of the letters.</summary>
    private float FitInto(Vector2 room)
    {
        if (_fittedFor == room) return _fittedSize;
        var size = _size;
        Wrap(WidthFor(size));
        if (_fits && !HasRoom(size, room))
        {
            var (small, large) = (Math.Min(SmallestFit, _size), _size);
            while (large - small > 0.5f)
            {
                size = (small + large) / 2;
                Wrap(WidthFor(size));
                if (HasRoom(size, room)) small = size;
                else large = size;
            }
            size = small;
            Wrap(WidthFor(size));
        }
        _fittedFor = room;
        return _fittedSize = size;
    }

    private bool HasRoom(float size, Vector2 room)
    {
        // The empty room above the capitals of the first line may stand out of the text's rectangle.
        var height = (_layout.Lines.Length - 1) * TextLayout.LineHeight + Font.Main.CapHeight + Font.Main.Descent;
        return room.X <= 0 || room.Y <= 0 || (_layout.Width * size <= room.X + 0.5f && height * size <= room.Y + 0.5f);
    }
}
