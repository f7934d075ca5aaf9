using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The buffs of one side, offered to each unit that comes into play.</summary>
public sealed class Tov_BuffManager
{
    public Dictionary<int, Tov_BuffInfo> buffList = [];

    public bool AddBuff(Tov_BuffInfo buff) => buffList.TryAdd(buff.buffId, buff);

    public void CheckBuff(Node unit)
    {
    }

    public int[] GetBuffIdList() => [.. buffList.Keys];

    public void RemoveBuff(int id) => buffList.Remove(id);

    public void Clear() => buffList.Clear();
}
