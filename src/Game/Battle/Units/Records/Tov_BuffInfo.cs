using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A buff of a side or of a unit. Each unit that gets a side's buff keeps a copy of its own.</summary>
[Record]
public sealed class Tov_BuffInfo
{
    /// <summary>The buff's key in the list of a side's buffs. Leader skills use their own id.</summary>
    public int buffId;

    /// <summary>The kind of buff, which says what number of the unit it changes.</summary>
    public Tov_Condition buffCondition;

    /// <summary>The units of the side that get it.</summary>
    public Tov_BuffTarget buffTarget;

    /// <summary>The change as a part of the unit's own number: 0.1 is a tenth. For <see cref="Tov_Condition.SkillDmgUp"/> it is added as it is.</summary>
    public float buffValue;

    /// <summary>The seconds for which the buff lasts. It is 0 if it lasts for the rest of the battle, and also once the buff has ended.</summary>
    public float time;

    /// <summary>The time at which a unit last got the buff.</summary>
    public float startTime;

    /// <summary>Whether the buff has ended.</summary>
    public bool removed;

    public Tov_BuffInfo Clone() => (Tov_BuffInfo)MemberwiseClone();
}
