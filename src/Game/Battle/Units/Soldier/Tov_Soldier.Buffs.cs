using Stagecraft;

namespace Hollin.TovRPG;

// The buffs of a unit.
public partial class Tov_Soldier
{
    private static int buffIndex;

    /// <summary>Makes a number that no other buff has.</summary>
    public int GetBuffIndex() => Interlocked.Increment(ref buffIndex);

    /// <summary>
    /// Adds a buff under a number, and returns that number. If the number is 0, the buff gets a new one. The unit must have no buff of the same kind and
    /// number.
    /// </summary>
    public int AddBuff(Tov_BuffInfo bInfo, int index = 0)
    {
        // The given record tells when a unit last got the buff.
        bInfo.startTime = Stage.Clock.Time;
        index = index == 0 ? GetBuffIndex() : index;
        if (!buffInfo.TryGetValue(bInfo.buffCondition, out Dictionary<int, Tov_BuffInfo>? buffs))
        {
            buffInfo.Add(bInfo.buffCondition, buffs = []);
        }

        // Other units get the same record later, perhaps with another value, so this unit keeps a copy.
        Tov_BuffInfo own = bInfo.Clone();
        buffs.Add(index, own);
        BuffApply(own);
        return index;
    }

    /// <summary>Ends a buff, and takes it off the list.</summary>
    public void RemoveBuff(Tov_Condition condition, int index)
    {
        if (buffInfo.TryGetValue(condition, out Dictionary<int, Tov_BuffInfo>? buffs) && buffs.Remove(index, out Tov_BuffInfo? buff))
        {
            Release(buff);
        }
    }

    /// <summary>Whether the list has any buff of a kind. Those whose time is over count too. Reserved: nothing calls it.</summary>
    public bool CheckBuff(Tov_Condition condition) => buffInfo.TryGetValue(condition, out var buffs) && buffs.Count > 0;

    /// <summary>Whether the list has the buff of a kind with this number.</summary>
    public bool CheckBuff(Tov_Condition condition, int index) => buffInfo.TryGetValue(condition, out var buffs) && buffs.ContainsKey(index);

    /// <summary>Changes the unit's numbers by a buff.</summary>
    public virtual void BuffApply(Tov_BuffInfo bInfo) => Buff(bInfo.buffCondition, bInfo.buffValue);

    /// <summary>
    /// Takes a buff's change of the numbers back. In the game no buff ends that has raised the health. It would take a little more than it gave, since its part
    /// is then measured by the raised health.
    /// </summary>
    public virtual void BuffRelease(Tov_BuffInfo bInfo) => Buff(bInfo.buffCondition, -bInfo.buffValue);

    /// <summary>Adds to the number that a kind of buff is for. The value is a part of the unit's original number.</summary>
    private void Buff(Tov_Condition kind, float value)
    {
        switch (kind)
        {
            case Tov_Condition.AtkUp:
                status.attack += originalStatus.attack * value;
                break;
            case Tov_Condition.DefUp:
                status.defence += originalStatus.defence * value;
                break;
            case Tov_Condition.DefDown:
                status.defence -= originalStatus.defence * value;
                break;
            case Tov_Condition.CriticalChanceUp:
                status.criticalChance += originalStatus.criticalChance * value;
                break;
            case Tov_Condition.AgilityUp:
                // Less time between two attacks.
                status.agility -= originalStatus.agility * value;
                break;
            case Tov_Condition.HealthUp:
                status.health += originalStatus.health * value;
                originalStatus.health += originalStatus.health * value;
                break;
        }
    }

    /// <summary>
    /// Ends the buffs whose time is over. They stay in the list, so whoever sums it up has to leave out those that are <c>removed</c>. Reserved: no buff of the
    /// game has a time.
    /// </summary>
    private void CheckBuffTime()
    {
        foreach (Dictionary<int, Tov_BuffInfo> buffs in buffInfo.Values)
        {
            foreach (Tov_BuffInfo buff in buffs.Values)
            {
                if (buff.time != 0 && buff.time < Stage.Clock.Time - buff.startTime)
                {
                    Release(buff);
                }
            }
        }
    }

    /// <summary>Ends a buff, unless it has ended already.</summary>
    private void Release(Tov_BuffInfo buff)
    {
        if (!buff.removed)
        {
            buff.removed = true;

            // CheckBuffTime passes over buffs with this time.
            buff.time = 0;
            BuffRelease(buff);
        }
    }
}
