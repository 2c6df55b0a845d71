using SkiaSharp;

namespace Farmstead.Engine.Tests.Drawing;

public sealed class PictureCacheTests
{
    /// <summary>A small picture lies in one piece, a high one in several bands.</summary>
    [Theory]
    [InlineData(200)]
    [InlineData(1100)]
    public void WhatWasRasterisedOnceIsReadBackUnlessItsFileIsDamaged(int height)
    {
        using var folder = new TestFolder();
        var cache = new PictureCache(folder.Path);
        var key = cache.KeyOf([1, 2, 3], default, 1.5f);
        Assert.NotEqual(key, cache.KeyOf([1, 2, 3], default, 1));
        Assert.Null(cache.Read(key));

        cache.Keep(key, Draw(height));
        using (var drawn = Draw(height))
        using (var read = cache.Read(key)!)
        {
            Assert.Equal((drawn.Left, drawn.Top, drawn.Width, drawn.Height), (read.Left, read.Top, read.Width, read.Height));
            for (var y = 0; y < drawn.Height; y++) Assert.True(drawn.RowOf(y).SequenceEqual(read.RowOf(y)));
        }

        var path = folder.PathOf(key);
        var kept = File.ReadAllBytes(path);
        byte[] displaced = [(byte)(kept[0] ^ 16), .. kept[1..]];
        // After a power loss, a file may have its full length and hold nothing but zeros.
        foreach (var damaged in new[] { kept[..^100], displaced, new byte[kept.Length] })
        {
            File.WriteAllBytes(path, damaged);
            Assert.Null(cache.Read(key));
        }
    }

    /// <summary>The player's farm has to fit on the disk as well.</summary>
    [Fact]
    public void NothingIsKeptOnADiskThatIsNearlyFull()
    {
        using var folder = new TestFolder();
        new PictureCache(folder.Path).Keep("old", Draw(200));
        Assert.Single(Directory.GetFiles(folder.Path));
        var cache = new PictureCache(folder.Path, reserve: long.MaxValue);
        Assert.Empty(Directory.GetFiles(folder.Path));
        cache.Keep("new", Draw(200));
        Assert.Empty(Directory.GetFiles(folder.Path));
    }

    /// <summary>A picture is drawn and kept early, so that a window that opens for the first time need not wait for it.</summary>
    [Fact]
    public void APictureIsKeptBeforeItIsSeen()
    {
        using var folder = new TestFolder();
        folder.Write("Dot.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><circle cx="4" cy="4" r="3"/></svg>""");
        var store = new PictureStore(folder.Path, folder.PathOf("kept"));
        store.Get("Dot");
        store.DrawAhead();
        store.Close();
        Assert.Single(Directory.GetFiles(folder.PathOf("kept")));
    }

    private static PixelBlock Draw(int height) => PixelBlock.Draw(new SKRectI(0, 0, 900, height), canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.Teal, IsAntialias = true };
        canvas.DrawOval(new SKRect(20, 30, 880, height - 30), paint);
    });
}
