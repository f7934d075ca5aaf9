using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What others ask about the units of the battle.</summary>
public sealed partial class Tov_UnitManager
{
    /// <summary>Heroes that live or will live again.</summary>
    public int PlayerHeroCount => 0;

    public int EnemyHeroCount => 0;

    /// <summary>Units in play, dead ones included until they are removed.</summary>
    public int GetActiveUnitCount(Tov_SideLayer side) => 0;

    /// <summary>Units of all groups that can still fight.</summary>
    public int GetTotalUnitCount(Tov_SideLayer side) => 0;

    public float GetTotalMaxHP(Tov_SideLayer side) => 0;

    public float GetTotalCurHP(Tov_SideLayer side) => 0;

    public float GetActiveTotalMaxHP(Tov_SideLayer side) => 0;

    /// <summary>Soldiers, then heroes.</summary>
    public Tov_Soldier[] GetUnits(Tov_SideLayer side) => [];

    public Tov_Soldier[] GetUnits(Tov_SideLayer side, Tov_UnitType type) => [];

    public Tov_Soldier[] GetUnits(Tov_SideLayer side, string group) => GetUnits(side);

    public Node[]? GetUnits(string group) => null;

    public Tov_Soldier_Hero? GetBossUnit() => null;

    public Tov_Soldier_Hero? GetLeaderUnit() => null;

    /// <summary>The player's foremost unit; the last one seen when there is none.</summary>
    public Vector2 GetLeadUitPos() => agoUnitCenterPos;

    public Vector2 GetCenterOfUnits() => GetCenterOfUnits(Tov_SideLayer.Player);

    public Vector2 GetCenterOfUnits(Tov_SideLayer side) => default;

    public Vector2 GetCenterOfHeros() => default;

    public Vector2 GetTailUnitPos(Tov_SideLayer side) => default;

    public Vector2 GetUnitCenterPos() => default;

    public Vector2 GetLeadHeroPos() => default;
}
