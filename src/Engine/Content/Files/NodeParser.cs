using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Farmstead.Engine;

/// <summary>Reads JSON with comments and trailing commas into values that know their places.</summary>
internal ref struct NodeParser
{
    /// <summary>The key that a file with several assets has, with a table of them.</summary>
    public const string Assets = "assets";

    private const int DeepestNesting = 500;

    private readonly ReadOnlySpan<byte> _text;
    private readonly MistakeList _mistakes;
    private Utf8JsonReader _reader;
    private Source _source;
    private string _part = "";
    private int _line = 1;
    private int _lineStart;
    private int _counted;

    private NodeParser(ReadOnlySpan<byte> text, Source source, MistakeList mistakes)
    {
        _text = text;
        _source = source;
        _mistakes = mistakes;
        _reader = new Utf8JsonReader(text, new JsonReaderOptions
        {
            AllowTrailingCommas = true,
            CommentHandling = JsonCommentHandling.Skip,
            MaxDepth = DeepestNesting,
        });
    }

    /// <summary>
    /// The parsed content of a data file; none, with a report, when the file cannot be opened or has a mistake in its writing.
    /// </summary>
    public static Node? Read(string file, Source source, MistakeList mistakes)
    {
        try
        {
            return Parse(File.ReadAllBytes(file), source, mistakes);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            mistakes.Add(new Mistake(source.File, 1, 1, exception.Message, IsUnreadable: true));
            return null;
        }
    }

    /// <summary>
    /// Whether a key may stand in a data file, which is not parsed for that. A file that cannot be opened may have any.
    /// </summary>
    public static bool MayHave(string file, string key)
    {
        try
        {
            return File.ReadAllText(file).Contains($"\"{key}\"");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    private static Node? Parse(ReadOnlySpan<byte> text, Source source, MistakeList mistakes)
    {
        if (text.StartsWith(Encoding.UTF8.Preamble)) text = text[Encoding.UTF8.Preamble.Length..];
        var parser = new NodeParser(text, source, mistakes);
        try
        {
            parser._reader.Read();
            var root = parser.ReadValue();
            // A content file holds a single value: anything that follows it is a mistake, too.
            parser._reader.Read();
            return root;
        }
        catch (JsonException exception)
        {
            mistakes.Add(parser.PlaceOf(exception), Explain(exception), isUnreadable: true);
            return null;
        }
        catch (InvalidOperationException)
        {
            var (line, column) = parser.FindPlace();
            mistakes.Add(
                new NoneNode(source, line, column), "This text has characters that do not exist: is the file saved as UTF-8?",
                isUnreadable: true);
            return null;
        }
    }

    private static string Explain(JsonException exception)
    {
        var message = exception.Message;
        var end = message.IndexOf(" LineNumber:", StringComparison.Ordinal);
        return end < 0 ? message : message[..end];
    }

    private readonly NoneNode PlaceOf(JsonException exception)
    {
        var line = (int)(exception.LineNumber ?? 0);
        var rest = _text;
        for (var i = 0; i < line; i++) rest = rest[(rest.IndexOf((byte)'\n') + 1)..];
        var column = Encoding.UTF8.GetCharCount(rest[..Math.Min((int)(exception.BytePositionInLine ?? 0), rest.Length)]);
        return new NoneNode(_source, line + 1, column + 1);
    }

    private Node ReadValue()
    {
        var (line, column) = FindPlace();
        switch (_reader.TokenType)
        {
            case JsonTokenType.StartObject: return ReadTable(line, column);
            case JsonTokenType.StartArray: return ReadList(line, column);
            case JsonTokenType.String: return new TextNode(_reader.GetString()!, _source, line, column);
            case JsonTokenType.Number:
                var digits = Encoding.UTF8.GetString(_reader.ValueSpan);
                return new NumberNode(digits, double.Parse(digits, CultureInfo.InvariantCulture), _source, line, column);
            case JsonTokenType.True or JsonTokenType.False: return new FlagNode(_reader.GetBoolean(), _source, line, column);
            default: return new NoneNode(_source, line, column);
        }
    }

    /// <summary>
    /// Reads what stands behind a key. In a file with several assets, each counts as the writer of its own values.
    /// </summary>
    private Node ReadValueOf(string key)
    {
        var (depth, file) = (_reader.CurrentDepth, _source);
        if (depth == 1) _part = key;
        if (depth == 2 && _part == Assets) _source = new Source(file.File, $"{file.Asset}/{key}");
        var value = ReadValue();
        _source = file;
        return value;
    }

    private ListNode ReadList(int line, int column)
    {
        var items = new List<Node>();
        while (_reader.Read() && _reader.TokenType != JsonTokenType.EndArray) items.Add(ReadValue());
        return new ListNode(items, _source, line, column);
    }

    private TableNode ReadTable(int line, int column)
    {
        var entries = new List<Entry>();
        while (_reader.Read() && _reader.TokenType != JsonTokenType.EndObject)
        {
            var (keyLine, keyColumn) = FindPlace();
            var key = new TextNode(_reader.GetString()!, _source, keyLine, keyColumn);
            _reader.Read();
            var value = ReadValueOf(key.Text);
            if (Has(entries, key.Text)) _mistakes.Add(key, $"\"{key.Text}\" is written twice.");
            else entries.Add(new Entry(key, value));
        }
        return new TableNode(entries, _source, line, column);
    }

    /// <summary>
    /// Whether a table has a key already. A plain loop: the start asks for each of a hundred thousand keys.
    /// </summary>
    private static bool Has(List<Entry> entries, string key)
    {
        foreach (var entry in entries)
            if (entry.Key.Text == key) return true;
        return false;
    }

    private (int Line, int Column) FindPlace()
    {
        var token = (int)_reader.TokenStartIndex;
        for (var next = 0; next >= 0;)
        {
            next = _text[_counted..token].IndexOf((byte)'\n');
            if (next < 0) break;
            _line++;
            _counted += next + 1;
            _lineStart = _counted;
        }
        _counted = token;
        return (_line, Encoding.UTF8.GetCharCount(_text[_lineStart..token]) + 1);
    }
}
