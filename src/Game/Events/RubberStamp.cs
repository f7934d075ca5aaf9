using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The stamp that comes down on a day of the calendar or of a pass. Its template is <c>event/stamp</c>.</summary>
public sealed class RubberStamp : Component
{
    /// <summary>Seconds until the stamp comes, and seconds from then until its mark shows.</summary>
    public const float Delay = 0.5f;

    /// <summary>The seconds for which the stamp shows.</summary>
    private const float ShownTime = 0.6f;

    /// <summary>Stamps a place.</summary>
    public void Press(Node place)
    {
        // This ends the last stamping, so that the clip begins anew.
        Node.SetActive(false);
        Node.Position = place.Position;
        Node.SetActive(true);
        After(ShownTime, () => Node.SetActive(false));
    }

    /// <summary>Plays the stamp's sound. The clip calls it when the stamp meets the paper.</summary>
    public void Land() => Tov_SoundManager.Play(SoundId.Stamp);
}
