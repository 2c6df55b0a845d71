using System.Buffers.Binary;
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>
/// The form in which rasterised pictures are kept: place and size, then bands of rows, each compressed on its own, so that
/// several threads can read a large picture.
/// </summary>
internal static class PackedPixels
{
    private const int HeadLength = 16;
    private const int BandHeight = 256;
    private const int LongestSide = 16384;

    public static byte[] Pack(PixelBlock block)
    {
        using var packed = new MemoryStream();
        var head = MemoryMarshal.AsBytes<int>([block.Left, block.Top, block.Width, block.Height]);
        packed.Write(head);
        for (var top = 0; top < block.Height; top += BandHeight)
        {
            using var band = new MemoryStream();
            using (var deflate = new ZLibStream(band, CompressionLevel.Fastest, leaveOpen: true))
            {
                // The checksum of a band covers the place of the picture, too.
                deflate.Write(head);
                for (var y = top; y < Math.Min(top + BandHeight, block.Height); y++) deflate.Write(block.RowOf(y));
            }
            packed.Write(MemoryMarshal.AsBytes<int>([(int)band.Length]));
            band.WriteTo(packed);
        }
        return packed.ToArray();
    }

    public static PixelBlock Unpack(byte[] packed)
    {
        var (left, top, width, height) = (Number(packed, 0), Number(packed, 4), Number(packed, 8), Number(packed, 12));
        if (width is < 0 or > LongestSide || height is < 0 or > LongestSide) throw new InvalidDataException();
        var bands = new (int Start, int Length)[(height + BandHeight - 1) / BandHeight];
        var start = HeadLength;
        for (var i = 0; i < bands.Length; start += 4 + bands[i++].Length) bands[i] = (start + 4, Number(packed, start));
        // A file of zeros would otherwise pass for an empty picture, which has no checksum.
        if (start != packed.Length) throw new InvalidDataException();

        var block = PixelBlock.Make(left, top, width, height);
        if (bands.Length == 1) Unpack(0);
        else Parallel.For(0, bands.Length, Unpack);
        return block;

        void Unpack(int band)
        {
            using var stream = new MemoryStream(packed, bands[band].Start, bands[band].Length);
            using var inflate = new ZLibStream(stream, CompressionMode.Decompress);
            Span<byte> head = stackalloc byte[HeadLength];
            inflate.ReadExactly(head);
            if (!head.SequenceEqual(packed.AsSpan(0, HeadLength))) throw new InvalidDataException();
            for (var y = band * BandHeight; y < Math.Min((band + 1) * BandHeight, height); y++)
                inflate.ReadExactly(block.RowOf(y));
            // The compressed stream of a picture's pixels compares its checksum only at its very end.
            if (inflate.ReadByte() >= 0) throw new InvalidDataException();
        }
    }

    private static int Number(byte[] packed, int at) =>
        at + 4 <= packed.Length ? BinaryPrimitives.ReadInt32LittleEndian(packed.AsSpan(at)) : throw new InvalidDataException();
}
