using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Audio;

/// <summary>A number of the sound mixer, such as a volume, with the value that a feature wants it to have.</summary>
[Authored]
public sealed class AudioParameter : ISelfChecking
{
    public const string Empty = "<none>";

    /// <summary>
    /// The key under which an effect asks for a value in the sound mixer: of several with the same key the last one counts.
    /// Left out, each counts for itself.
    /// </summary>
    [Authored] private string _key = "";

    private string? _ownKey;

    public Mixer? Mixer { get; set; }

    /// <summary>The number's name in the mixer.</summary>
    public string ParameterName { get; set; } = "";

    /// <summary>The value for the sound mixer's number in its own unit: decibels or hertz.</summary>
    [Authored(Signed = true)] public float Value { get; set; }

    /// <summary>
    /// The limits of the mixer's number. The lower one counts as nothing when several effects change the same number: -80 for
    /// decibels.
    /// </summary>
    [Authored(Signed = true)] public MinMaxFloat Range { get; set; }

    /// <summary>
    /// The key that tells this feature's wish for a number of the sound mixer from the wishes of others for the same number.
    /// </summary>
    public string Key =>
        _key.Length > 0 ? _key : _ownKey ??= AudioActivity.NewOwner().ToString(CultureInfo.InvariantCulture);

    internal bool IsParameterCorrect => ParameterName is not ("" or Empty);

    public IEnumerable<string> FindMistakes()
    {
        if (!IsParameterCorrect) yield break;
        if (Mixer is null) yield return "A number needs the \"mixer\" that it belongs to.";
        else if (Mixer.Lacks(ParameterName) is { } complaint) yield return complaint;
    }
}
