using System.Buffers;
using System.Globalization;
using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>
/// Keeps the events for the statistics in a file on this machine, a line of text for each. When the file is full its oldest
/// lines make room. Nobody sends it.
/// </summary>
public sealed class EventFile(IDisk disk, DiskQueue work) : IEventService
{
    public const string Name = "events.jsonl";
    public const int MostBytes = 5_000_000;

    /// <summary>
    /// The bytes of the event file that stay when it has no room left: a little less than all, so that it is cut seldom.
    /// </summary>
    private const int BytesToKeep = 4_000_000;
    private const int BytesToBuffer = 32_768;

    /// <summary>With fewer free bytes than these on the disk there is no event file: the player's farm needs them more.</summary>
    private const long Reserve = 10_000_000;

    private static readonly JsonWriterOptions Plain = new() { SkipValidation = true };

    // The buffers for analytics events are kept, since every guest who pays is an event.
    private ArrayBufferWriter<byte> _buffer = new(BytesToBuffer * 2);

    /// <summary>The buffer for analytics events that is not being filled, once the disk has taken what was in it.</summary>
    private ArrayBufferWriter<byte>? _spare;

    private readonly Utf8JsonWriter _writer = new(Stream.Null, Plain);
    private bool _isForgotten;
    private bool _cannotWrite;

    public void Activate(string userId) { }

    public void Report(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        if (_isForgotten) return;
        _writer.Reset(_buffer);
        _writer.WriteStartObject();
        _writer.WriteString("at", Clock.UtcNow);
        _writer.WriteString("event", eventName);
        foreach (var (key, value) in parameters) Write(key, value);
        _writer.WriteEndObject();
        _writer.Flush();
        _buffer.Write("\n"u8);
        if (_buffer.WrittenCount >= BytesToBuffer) SendBuffered();
    }

    public void ReportRevenue(AnalyticsPurchaseInfo info) => Report("revenue", new Dictionary<string, object>
    {
        ["product"] = info.ProductId,
        ["price"] = info.LocalizedPrice,
        ["currency"] = info.Currency,
        ["quantity"] = (int)info.Quantity,
        ["payload"] = info.Payload,
    });

    public void SendBuffered()
    {
        if (_buffer.WrittenCount == 0) return;
        var full = _buffer;
        _buffer = Interlocked.Exchange(ref _spare, null) ?? new ArrayBufferWriter<byte>(BytesToBuffer * 2);
        work.Run(() =>
        {
            Append(full.WrittenSpan);
            full.ResetWrittenCount();
            _spare = full;
        });
    }

    public Task Forget()
    {
        _isForgotten = true;
        _buffer.ResetWrittenCount();
        return work.RunOrFail(() => disk.Delete(Name));
    }

    private void Write(string key, object value)
    {
        switch (value)
        {
            case string text: _writer.WriteString(key, text); break;
            case bool flag: _writer.WriteBoolean(key, flag); break;
            case int number: _writer.WriteNumber(key, number); break;
            case long number: _writer.WriteNumber(key, number); break;
            case decimal number: _writer.WriteNumber(key, number); break;
            case float number when float.IsFinite(number): _writer.WriteNumber(key, number); break;
            case double number when double.IsFinite(number): _writer.WriteNumber(key, number); break;
            default: _writer.WriteString(key, Convert.ToString(value, CultureInfo.InvariantCulture)); break;
        }
    }

    private void Append(ReadOnlySpan<byte> lines)
    {
        try
        {
            if (disk.FreeBytes < Reserve) disk.Delete(Name);
            else if (disk.LengthOf(Name) + lines.Length <= MostBytes) disk.Append(Name, lines);
            else disk.Replace(Name, [.. NewestOf(disk.Read(Name)!, BytesToKeep - lines.Length), .. lines]);
            _cannotWrite = false;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            if (!_cannotWrite) Log.Warning($"{Name} takes no events: {failure.Message}");
            _cannotWrite = true;
        }
    }

    /// <summary>The newest part of the file that collects analytics events, in whole lines only.</summary>
    private static ReadOnlySpan<byte> NewestOf(ReadOnlySpan<byte> file, int length)
    {
        var rest = file[Math.Max(0, file.Length - length)..];
        return rest[(rest.IndexOf((byte)'\n') + 1)..];
    }
}
