namespace Hollin.TovRPG;

/// <summary>What a unit takes: hits and healing.</summary>
public partial class Tov_Soldier
{
    /// <summary>Damage that no hit brings: poison, lightning.</summary>
    public virtual void GetDamage(float dmg)
    {
    }

    /// <summary>Takes a hit; false when it is refused. <paramref name="force"/> leaves no way to dodge it.</summary>
    public virtual bool GetDamage(Tov_DamageInfo dmgInfo, bool force) => false;

    public void SetHeal(float heal)
    {
    }

    /// <summary>Heals a part of the full health.</summary>
    public void SetHealRatio(float heal) => SetHeal(MaxHp() * heal);
}
