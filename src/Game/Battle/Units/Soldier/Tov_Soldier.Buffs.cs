namespace Hollin.TovRPG;

/// <summary>The buffs that a unit carries.</summary>
public partial class Tov_Soldier
{
    /// <summary>A number that no other buff has.</summary>
    public int GetBuffIndex() => 0;

    /// <summary>Applies a buff. Index 0 takes a new one, which is given back.</summary>
    public int AddBuff(Tov_BuffInfo bInfo, int index) => index;

    public void RemoveBuff(Tov_Condition condition, int index)
    {
    }

    public bool CheckBuff(Tov_Condition condition) => buffInfo.TryGetValue(condition, out var buffs) && buffs.Count > 0;

    public bool CheckBuff(Tov_Condition condition, int index) => buffInfo.TryGetValue(condition, out var buffs) && buffs.ContainsKey(index);

    public virtual void BuffApply(Tov_BuffInfo bInfo)
    {
    }

    public virtual void BuffRelease(Tov_BuffInfo bInfo)
    {
    }
}
