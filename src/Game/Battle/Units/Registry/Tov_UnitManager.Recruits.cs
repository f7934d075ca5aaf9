using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Lets single soldiers and heroes join the player during the battle. At present only rescued soldiers do.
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

    /// <summary>How far behind the heroes recruits land who fight from a distance or only help.</summary>
    private const float RearDistance = 3.5f;

    /// <summary>The upward speed of a rescued soldier's jump.</summary>
    private const float HopSpeed = 6.5f;

    /// <summary>The upward speed after a landing below which the soldier stands still.</summary>
    private const float HopRest = 0.07f;

    /// <summary>The seconds of a jump that pass in each frame, however long the frame was. All flights of units have the same quick pace.</summary>
    private const float HopStep = 2.5f * Clock.FixedStep;

    /// <summary>Lets a rescued soldier join the player. It jumps for joy at the place where it was kept.</summary>
    public Node? AddSoldier(int soldierId, Vector2 pos)
    {
        if (Join("soldier", soldierId, scale: 1) is not { } soldier)
        {
            return null;
        }

        soldier.Node.Name = "Rescue";
        soldier.Node.Position = pos;
        Tov_BubbleManager.Instance.RescueBubble(soldier.Node);
        soldier.StartRoutine(Jump(soldier));
        return soldier.Node;
    }

    /// <summary>Lets a recruit join the player. No battle recruits at present.</summary>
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

        soldier.KeepInBand(on: false);
        SetNumbers(soldier);
        soldier.originalStatus = soldier.status.Clone();
        soldier.Node.Position = new Vector2(OutOfSight, soldier.Node.Position.Y - WaitingDepth);
        SetCollider(soldier, false);
        soldier.anim.SetTrigger("recruit");
        StartRoutine(SoldierDropAnim(soldier));
        Conductor.gameUI?.SoldierAdd();
    }

    /// <summary>Lets a unit of the player land. Nothing calls it at present.</summary>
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

        soldier.KeepInBand(isBound);
        if (!bHero)
        {
            SetNumbers(soldier);
            soldier.originalStatus = soldier.status.Clone();
        }
        else if (Tov_Data.Instance.GetHeroParam(unitId) is { } row)
        {
            HeroStatistics.SetLevel(soldier.status, row, level);
        }

        // Unlike reinforcements, it lands at most so far from its side's end of the ground.
        Land(soldier, Math.Min(soldier.Node.Position.X, Conductor.GetGroundBouns().Min.X + LandingInset));
    }

    /// <summary>Makes a unit that belongs to the player's army from its first moment.</summary>
    private Tov_Soldier? Join(string package, int id, float scale, int level = 0, int grade = 0)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile(package, $"{id}") is not { } unit)
        {
            return null;
        }

        if (unit.Get<Tov_Soldier>() is not { } soldier)
        {
            Log.Error($"{package}/{id} is no unit");
            unit.Destroy();
            return null;
        }

        // The first group below the player's units is the squad.
        unit.Position = Node.Position;
        unit.Parent = playerUnits?.Children.FirstOrDefault();
        unit.LocalScale = new Vector2(scale);
        soldier.grade = grade;
        soldier.level = level;
        soldier.JoinSide(Tov_SideLayer.Player);
        soldier.SetSoldier();
        AddUnit(unit, soldier is Tov_Soldier_Hero);
        MachinesOf(Squad.Group).Add(soldier.sfsm);
        playerBuffManager.CheckBuff(unit);
        return soldier;
    }

    /// <summary>Gives a soldier the numbers of its grade and level.</summary>
    private static void SetNumbers(Tov_Soldier soldier)
    {
        if (soldier.grade < soldier.unit.upgradeStatus.Length)
        {
            soldier.unit.upgradeStatus[soldier.grade].Apply(soldier.status, soldier.level);
        }
    }

    private static void SetCollider(Tov_Soldier soldier, bool on)
    {
        if (soldier.Get<CircleCollider>() is { } collider)
        {
            collider.IsOn = on;
        }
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
            soldier.SetFsmState("Idle");
        }
    }

    /// <summary>Lets a soldier jump on the spot until it rests, but no longer than a landing takes. Nothing can stop it.</summary>
    private static IEnumerator<Wait> Jump(Tov_Soldier soldier)
    {
        Node unit = soldier.Node;
        float floor = unit.Position.Y;
        SetCollider(soldier, false);

        // While it jumps it is drawn above those who stand around it.
        soldier.Model.Sorting?.SetOrders(DepthSorting.OneUnit);
        soldier.anim.SetFlag("hit", true);
        var hop = new Throw(new Vector2(0, HopSpeed), floor, HopRest);
        for (float passed = 0; !hop.Rests && passed < LandingTime; passed += unit.Stage!.Clock.Delta)
        {
            unit.Position = hop.Step(unit.Position, HopStep);
            PutShadow();
            yield return Wait.GameFrame;
        }

        unit.Position = unit.Position with { Y = floor };
        PutShadow();
        SetCollider(soldier, true);
        soldier.Model.Sorting?.SetOrders(0);
        soldier.anim.SetFlag("hit", false);
        if (!Conductor.bWillEnd && !soldier.isDead)
        {
            soldier.SetFsmState("Idle");
        }

        void PutShadow()
        {
            if (soldier.UnitUIManager?.shadow is { } shadow)
            {
                shadow.Position = shadow.Position with { Y = floor };
            }
        }
    }
}
