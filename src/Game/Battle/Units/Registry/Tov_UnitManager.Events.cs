using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What happens to a whole side at once, and units that come while the battle runs.</summary>
public sealed partial class Tov_UnitManager
{
    /// <summary>A group drops onto the field and throws the other side back.</summary>
    public void UnitDrop(string group, int index)
    {
    }

    public void ReadyUnitByDropBoss()
    {
    }

    public void DropBoss()
    {
    }

    public void DropBoss(Node boss)
    {
    }

    /// <summary>Fades the units' colours. Type 0 means both sides, 1 the player's, 2 the enemy's.</summary>
    public void ChangeUnitColor(Node? except, Colour color, int type)
    {
    }

    /// <summary>Slows the animations of all units but one hero; at 1 their machines run again.</summary>
    public void UnitAnimSlow(Node? except, float slow)
    {
    }

    /// <summary>A rescued soldier joins the player.</summary>
    public Node? AddSoldier(int soldierId, Vector2 pos) => null;

    /// <summary>A recruit of a kind (0 to 2) joins the player.</summary>
    public void AddSoldier(int index)
    {
    }

    public void AddDropUnit(int unitId, int level, int grade, bool bHero, float scale, bool isBound)
    {
    }
}
