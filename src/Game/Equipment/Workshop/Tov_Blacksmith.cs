namespace Hollin.TovRPG;

/// <summary>How far the player's smith has come. Reserved: no screen shows it, and the server leaves <see cref="exp"/> at 0.</summary>
public sealed class Tov_Blacksmith
{
    public int level;
    public int exp;

    /// <summary>Reserved: nothing uses it.</summary>
    public int curTotalExp;

    public int nextExp;

    /// <summary>Reserved: nothing uses it.</summary>
    public float[] probPoint = [];
}
