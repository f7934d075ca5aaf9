using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Two more ways in which single units can join the player during the battle. Reserved: nothing uses them.
public sealed partial class Tov_UnitManager
{
    /// <summary>The scale of recruits, who are larger than rescued soldiers.</summary>
    private const float RecruitScale = 1.18f;

    /// <summary>The x at which recruits wait until their place among the heroes is known. It is beyond the view's left edge.</summary>
    private const float OutOfSight = -15;

    /// <summary>How far below their template's height recruits wait.</summary>
    private const float WaitingDepth = 3;

    /// <summary>The seconds until a recruit lands, and those for which it then plays its arrival.</summary>
    private const float DropDelay = 0.5f, ArrivalTime = 1.2f;

    /// <summary>How far behind the heroes archers and helpers land.</summary>
    private const float RearDistance = 3.5f;

    /// <summary>Lets a recruit join the player.</summary>
    /// <param name="index">The kind of soldier: 0 sword, 1 spear, 2 archer.</param>
    public void AddSoldier(int index)
    {
        // All recruits have the level with which a troop begins.
        int level = new Tov_UserSoldierData().level;

        // The first two values of a row are attack and health, and the third is the soldier's id.
        if (Tov_Data.Instance.GetSoldierUpData(level, index) is not { value: [_, _, var unitId, ..] }
            || Join("soldier", unitId, RecruitScale, level) is not { } soldier)
        {
            return;
        }

        soldier.KeepFromFieldEnds(on: false);
        SetNumbers(soldier);
        soldier.originalStatus = soldier.status.Clone();
        soldier.Node.Position = new Vector2(OutOfSight, soldier.Node.Position.Y - WaitingDepth);
        SetCollider(soldier, false);
        soldier.anim.SetTrigger("recruit");
        StartRoutine(SoldierDropAnim(soldier));
        Conductor.gameUI?.SoldierAdd();
    }

    /// <summary>Puts a recruit among the heroes, or behind them, and lets it fight after its arrival.</summary>
    private IEnumerator<Wait> SoldierDropAnim(Tov_Soldier soldier)
    {
        yield return Wait.Seconds(DropDelay);
        if (!soldier.Exists())
        {
            yield break;
        }

        // The recruit comes near the middle of the heroes, anywhere in the depth of the floor.
        float behind = soldier is Tov_Ranger || soldier.isSpecial ? RearDistance : 0;
        soldier.Node.Position = new Vector2(GetCenterOfHeros().X + Chance.Between(-2, 2) - behind, Chance.Between(-3, -1));
        yield return Wait.Seconds(ArrivalTime);
        if (soldier.Exists() && !soldier.isDead && !soldier.conditionManager.IsStiff())
        {
            soldier.SetFsmState(AfterLanding);
        }
    }

    /// <summary>Lets a unit of the player land.</summary>
    /// <param name="unitId">The unit's id.</param>
    /// <param name="level">Its level, counted from 0.</param>
    /// <param name="grade">Its grade, counted from 0.</param>
    /// <param name="bHero">Whether it is a hero.</param>
    /// <param name="scale">Its size.</param>
    /// <param name="isBound">Whether it is kept away from the field's ends.</param>
    public void AddDropUnit(int unitId, int level, int grade, bool bHero, float scale, bool isBound)
    {
        if (Join(bHero ? "hero" : "soldier", unitId, scale, level, grade) is not { } soldier)
        {
            return;
        }

        soldier.KeepFromFieldEnds(isBound);
        if (!bHero)
        {
            SetNumbers(soldier);
            soldier.originalStatus = soldier.status.Clone();
        }
        else if (Tov_Data.Instance.GetHeroParam(unitId) is { } row)
        {
            // The original numbers, and with them the full health, stay those of the template.
            HeroStatistics.SetLevel(soldier.status, row, level);
        }

        // Reinforcements land at this x or ahead of it, but this unit there or behind it.
        float furthestAhead = Conductor.GetGroundBouns().Min.X + LandingInset;
        Land(soldier, Math.Min(soldier.Node.Position.X, furthestAhead));
    }

    /// <summary>Gives a soldier the numbers of its grade and level.</summary>
    private static void SetNumbers(Tov_Soldier soldier)
    {
        if (soldier.grade < soldier.unit.upgradeStatus.Length)
        {
            soldier.unit.upgradeStatus[soldier.grade].Apply(soldier.status, soldier.level);
        }
    }
}
