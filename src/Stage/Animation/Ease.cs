namespace Stagecraft;

/// <summary>The way in which a value goes over from one key to the next.</summary>
public enum Ease
{
    /// <summary>Slow at both ends.</summary>
    Soft,

    /// <summary>At the same speed all the way.</summary>
    Line,

    /// <summary>Slow at the beginning.</summary>
    In,

    /// <summary>Slow at the end.</summary>
    Out,

    /// <summary>Goes a little too far and returns.</summary>
    Over,

    /// <summary>Stands still, then is there at once.</summary>
    Jump,
}

internal static class Easing
{
    /// <summary>The part of the way to the next value that is done after a part of the time.</summary>
    public static float Apply(this Ease ease, float part)
    {
        // With this figure the value goes a tenth of the way too far.
        const float Overshoot = 1.7f;
        float left = part - 1;
        return ease switch
        {
            Ease.Line => part,
            Ease.In => part * part,
            Ease.Out => part * (2 - part),
            Ease.Over => 1 + ((Overshoot + 1) * left * left * left) + (Overshoot * left * left),
            Ease.Jump => part < 1 ? 0 : 1,
            _ => part * part * (3 - (2 * part)),
        };
    }
}
