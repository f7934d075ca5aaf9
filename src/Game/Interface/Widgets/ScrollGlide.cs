using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Scrolls a list smoothly instead of in one jump.</summary>
public static class ScrollGlide
{
    private const float Seconds = 0.2f;

    /// <summary>A routine that moves a list evenly to a height: 1 is its top and 0 its bottom.</summary>
    public static IEnumerator<Wait> GlideTo(this ScrollView view, float height)
    {
        float from = view.Normalised.Y;
        for (float time = 0; time < Seconds; time += view.Stage.Clock.Delta)
        {
            view.Normalised = view.Normalised with { Y = float.Lerp(from, height, time / Seconds) };
            yield return Wait.Frame;
        }

        view.Normalised = view.Normalised with { Y = height };
    }
}
