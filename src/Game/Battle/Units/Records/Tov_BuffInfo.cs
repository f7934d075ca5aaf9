using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A buff. The side's store and every unit that takes it hold the same record.</summary>
[Record]
public sealed class Tov_BuffInfo
{
    /// <summary>The key under which the side's store keeps the buff. Leader skills use their own id.</summary>
    public int buffId;

    /// <summary>The number that it changes.</summary>
    public Tov_Condition buffCondition;

    public Tov_BuffTarget buffTarget;

    /// <summary>Mostly a fraction of the unit's number without buffs.</summary>
    public float buffValue;

    /// <summary>Seconds; 0 for the rest of the battle.</summary>
    public float time;

    /// <summary>When a unit last took it.</summary>
    public float startTime;

    public bool removed;

    public Tov_BuffInfo Clone() => (Tov_BuffInfo)MemberwiseClone();
}
