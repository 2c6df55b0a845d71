/*
 * Checks that types are sorted by their displayed text and that sets of flags are tested for
 * overlap.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class TypeAndFlagTests
{
    /// <summary>
    /// The sort must use the same visual as the display: String stands before TypeSorter by its
    /// short name, but last once its namespace System is shown.
    /// </summary>
    [Theory]
    [InlineData(TypeSorterVisual.Default, "ColorUtils String TypeSorter")]
    [InlineData(TypeSorterVisual.Full, "Farmstead.Core.ColorUtils Farmstead.Core.TypeSorter System.String")]
    [InlineData(TypeSorterVisual.AssemblySlash, "Farmstead/Core/ColorUtils Farmstead/Core/TypeSorter System/String")]
    public void ClassesAreOrderedByWhatIsShown(TypeSorterVisual visual, string expected)
    {
        var types = new List<Type> { typeof(TypeSorter), typeof(string), typeof(ColorUtils) };
        TypeSorter.SortTypes(types, visual);
        Assert.Equal(expected, string.Join(' ', types.Select(type => TypeSorter.TypeStringify(type, visual))));
    }

    /// <summary>
    /// One common bit is enough: 6 and 3 share the 2, while 4 and 3 share nothing. In -1 all bits
    /// are set.
    /// </summary>
    [Theory]
    [InlineData(6, 3, true)]
    [InlineData(4, 3, false)]
    [InlineData(-1, 4, true)]
    public void SetsOfFlagsMeetInOne(int value, int flag, bool expected) => Assert.Equal(expected, ((VectorAxis)value).ContainsFlag((VectorAxis)flag));
}
