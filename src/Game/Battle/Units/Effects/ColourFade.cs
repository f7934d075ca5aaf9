using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Fades a colour into another one, quickly at first and then more slowly.</summary>
internal static class ColourFade
{
    /// <summary>How fast the colour changes: by this many times what is missing in a second.</summary>
    private const float Speed = 3;

    /// <summary>
    /// The fade ends when its red differs from the aim's by less than this. Red stands for all channels, since battles fade to a grey, and usually from one.
    /// </summary>
    private const float Near = 0.05f;

    /// <param name="from">The colour at the beginning.</param>
    /// <param name="to">The colour at the end.</param>
    /// <param name="show">Gets the colour of each frame, and in the end the aim itself.</param>
    public static IEnumerator<Wait> Run(Colour from, Colour to, Action<Colour> show)
    {
        do
        {
            from = Colour.Lerp(from, to, Stage.Current.Clock.Delta * Speed);
            show(from);
            yield return Wait.Frame;
        }
        while (Math.Abs(from.R - to.R) >= Near);
        show(to);
    }
}
