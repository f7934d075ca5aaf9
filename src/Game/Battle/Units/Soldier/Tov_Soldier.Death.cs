namespace Hollin.TovRPG;

/// <summary>How a unit dies, and how it comes back.</summary>
public partial class Tov_Soldier
{
    public virtual void DoDie()
    {
    }

    public virtual void Dead()
    {
    }

    public virtual void SetRevival()
    {
    }

    /// <summary>Called when a reaction to a hit is over.</summary>
    public void CheckIsDead()
    {
    }
}
