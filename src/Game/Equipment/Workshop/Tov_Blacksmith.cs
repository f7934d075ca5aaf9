namespace Hollin.TovRPG;

/// <summary>How far the player's smith has come. No screen shows it at present; the server sends only <see cref="exp"/>.</summary>
public sealed class Tov_Blacksmith
{
    public int level;
    public int exp;

    /// <summary>Nothing uses it at present.</summary>
    public int curTotalExp;

    public int nextExp;

    /// <summary>Nothing uses it at present.</summary>
    public float[] probPoint = [];
}
