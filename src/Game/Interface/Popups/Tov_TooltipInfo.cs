using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A box that explains something for a moment. Only a page for developers has one.</summary>
public sealed class Tov_TooltipInfo : Component
{
    /// <summary>The seconds before the box begins to fade.</summary>
    private const float View = 1.5f;

    /// <summary>The opacity that the box loses in a second.</summary>
    private const float FadeSpeed = 4;

    public Text infoText;

    private Routine? closing;

    public void SetInfo(string info)
    {
        infoText.Value = info;
        Node.SetActive(true);
        closing?.Stop();
        SetAlpha(1);

        // The clip lets the box pop up. Despite its name it doesn't fade the box.
        Get<Animator>()?.Play("infoboxfade");
        closing = StartRoutine(Close());
    }

    private IEnumerator<Wait> Close()
    {
        yield return Wait.Seconds(View);
        for (float alpha = 1; alpha > 0;)
        {
            alpha -= Stage.Clock.Delta * FadeSpeed;
            SetAlpha(Math.Max(alpha, 0));
            yield return Wait.Frame;
        }

        Node.SetActive(false);
    }

    private void SetAlpha(float alpha)
    {
        if (Get<FadeGroup>() is { } group)
        {
            group.Alpha = alpha;
        }
    }
}
