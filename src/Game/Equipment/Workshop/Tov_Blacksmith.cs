namespace Hollin.TovRPG;

/// <summary>
/// How far the player's smith has come. Reserved: nothing reads any of it. <see cref="Tov_UserGame"/> fills <see cref="exp"/> and <see cref="nextExp"/>.
/// </summary>
public sealed class Tov_Blacksmith
{
    public int level;
    public int exp;
    public int curTotalExp;
    public int nextExp;
    public float[] probPoint = [];
}
