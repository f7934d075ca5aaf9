using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the units on the title's stage do differently: they have no gauges, need no downloaded content, and never lose health.</summary>
internal static class TitleUnit
{
    public static void Init(Tov_Soldier unit)
    {
        // The title's template puts each unit on the layer of its side.
        unit.sideLayer = (Tov_SideLayer)unit.Node.Layer;
        unit.JoinSide(unit.sideLayer);
        if (unit.sideLayer == Tov_SideLayer.Enemy)
        {
            unit.Node.Rotation = new Vector3(0, 180, 0);
        }

        // The stage is small, and a fight that never ends would push them off it.
        unit.status.knockBack = unit.status.criticalChance = 0;
        unit.originalStatus = unit.status.Clone();
        unit.sfsm.Init();
    }

    public static void Run(Tov_Soldier unit)
    {
        unit.timer += unit.Stage.Clock.Delta;
        unit.Model.Sorting?.Sort();
    }

    public static bool TakeHit(Tov_Soldier unit, Tov_DamageInfo hit)
    {
        unit.getDamageInfo = hit.Clone();

        // A plain hit doesn't interrupt a unit that is about to attack. Its agility is the number of seconds between two attacks. A skill interrupts everybody,
        // unless its hits are meant to let them go on.
        bool attacksSoon = unit.timer >= unit.status.agility;
        bool interrupts = hit.skillDamage ? hit.hitType != Tov_HitType.Continue : !attacksSoon;
        if (interrupts)
        {
            unit.SetFsmState("Hit");
        }

        return true;
    }
}

public sealed class Tov_Soldier_Title : Tov_Soldier
{
    public override void SetSoldier() => Init();

    public override void Init() => TitleUnit.Init(this);

    public override void Run() => TitleUnit.Run(this);

    public override bool GetDamage(Tov_DamageInfo dmgInfo, bool force) => TitleUnit.TakeHit(this, dmgInfo);
}

public sealed class Tov_Special_Title : Tov_Special
{
    public override void SetSoldier() => Init();

    public override void Init() => TitleUnit.Init(this);

    public override void Run() => TitleUnit.Run(this);

    public override bool GetDamage(Tov_DamageInfo dmgInfo, bool force) => TitleUnit.TakeHit(this, dmgInfo);
}

public sealed class Tov_Ranger_Title : Tov_Ranger
{
    /// <summary>The most by which an archer's range is changed, in world units, so that not all archers stop at the same place.</summary>
    private const float RangeSpread = 2.5f;

    public override void SetSoldier() => Init();

    public override void Init()
    {
        isRange = true;
        status.range += Chance.Between(-RangeSpread, RangeSpread);
        TitleUnit.Init(this);
    }

    public override void Run() => TitleUnit.Run(this);

    public override bool GetDamage(Tov_DamageInfo dmgInfo, bool force) => TitleUnit.TakeHit(this, dmgInfo);
}

public sealed class Tov_Hero_Title : Tov_Soldier_Hero
{
    public override void SetSoldier() => Init();

    public override void Init() => TitleUnit.Init(this);

    public override void Run() => TitleUnit.Run(this);

    public override bool GetDamage(Tov_DamageInfo dmgInfo, bool force) => TitleUnit.TakeHit(this, dmgInfo);

    public override bool CheckPassiveSkill(Tov_PassiveCheckType checkType) => false;

    public override bool CheckTreasurePassive(Tov_PassiveCheckType checkType) => false;
}
