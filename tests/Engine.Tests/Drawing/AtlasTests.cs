using SkiaSharp;

namespace Farmstead.Engine.Tests.Drawing;

public sealed class AtlasTests
{
    /// <summary>A renderer's copy of a page begins with anything: whatever a quad may touch has to be copied.</summary>
    [Fact]
    public void TheEmptyRowsAroundAPictureAreCopiedWithIt()
    {
        var atlas = new Atlas(pageSize: 256);
        for (var i = 0; i < 3; i++)
        {
            using var block = PixelBlock.Draw(new SKRectI(0, 0, 120, 40), static canvas => canvas.Clear(SKColors.Teal));
            var place = atlas.Add(block);
            var (top, bottom) = (place.Texture.Min.Y * place.Page.Height, place.Texture.Max.Y * place.Page.Height);
            Assert.InRange(place.Page.ChangedRows.First, 0, Math.Max(top - 1, 0));
            Assert.InRange(place.Page.ChangedRows.End, bottom + 1, place.Page.Height);
            place.Page.ChangedRows = (0, 0);
        }
    }
}
