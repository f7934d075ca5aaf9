using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Lets units land on the field during the battle. Nobody sees the fall: the unit stands at its place at once, in a cloud of dust (BeginLanding). A moment
// later the shock throws the other side back (UnitKnockBack), and when the dust has settled the unit acts (BeginToAct). Only the boss of a raid's wave acts
// from the start, because Tov_RegenEvent sets the whole wave going.
//
// First come the methods for reinforcements, which are reserved, since no battle has any. Then come those for bosses, and what both have in common.
public sealed partial class Tov_UnitManager
{
    /// <summary>The number of the camera's strongest shake, as <see cref="Tov_CameraControl.SetShakeValue"/> counts them.</summary>
    private const int HeavyShake = 5;

    /// <summary>The seconds from the beginning of a landing until the unit acts.</summary>
    private const float LandingTime = 1.1f;

    /// <summary>The seconds until the shock reaches the other side.</summary>
    private const float ShockDelay = 0.12f;

    /// <summary>
    /// The least distance of landing reinforcements from their own side's end of the ground around the camera, in world units.
    /// </summary>
    private const float LandingInset = 15;

    // How far bosses land from the right: a stage's boss from the end of the ground around the camera, and a wave's boss from the map's edge.
    private const float BossInset = 6;
    private const float WaveBossInset = 2;

    /// <summary>The strength with which a landing throws the other side back: usually, and in the raid.</summary>
    private const float Push = 8, RaidPush = 18;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>The state of a unit that has landed. If the battle has ended meanwhile, the unit stands still like all others.</summary>
    private static string AfterLanding => Conductor.bWillEnd ? "Wait" : "Idle";

    /// <summary>Puts a group of reinforcements in play, and lets one of its units land.</summary>
    /// <param name="group">The group.</param>
    /// <param name="index">The unit's place in the group, counted from 0.</param>
    public void UnitDrop(string group, int index)
    {
        SetActiveUnit(group);
        Node? unit = GetUnits(group)?.ElementAtOrDefault(index);
        if (!unit.Exists() || unit.Get<Tov_Soldier>() is not { } soldier)
        {
            return;
        }

        if (soldier is Tov_Soldier_Hero hero)
        {
            // The screen has no skill button for reinforcements.
            hero.autoSkill = true;
        }

        Box ground = Conductor.GetGroundBouns();
        bool isPlayers = soldier.sideLayer == Tov_SideLayer.Player;
        float left = ground.Min.X + LandingInset;
        float right = ground.Max.X - LandingInset;
        float x = isPlayers ? Math.Max(unit.Position.X, left) : Math.Min(unit.Position.X, right);
        Land(soldier, x);
        StartRoutine(UnitKnockBack(isPlayers ? Tov_SideLayer.Enemy : Tov_SideLayer.Player));
    }

    /// <summary>Lets a unit that isn't a boss land at an x.</summary>
    private void Land(Tov_Soldier soldier, float x)
    {
        Node? effect = BeginLanding(soldier, x, isBoss: false);
        soldier.Node.SetActive(true);
        StartRoutine(UnitDropAnim(effect, soldier));
    }

    /// <summary>Lets a unit of the reinforcements act when the landing is over.</summary>
    private IEnumerator<Wait> UnitDropAnim(Node? effect, Tov_Soldier soldier)
    {
        yield return Wait.Seconds(LandingTime);
        EndLanding(effect);
        if (soldier.Exists())
        {
            BeginToAct(soldier);
        }
    }

    /// <summary>Puts the group of a stage's boss in play. The escort marches in from the right. The boss waits to land.</summary>
    public void ReadyUnitByDropBoss()
    {
        SetActiveUnit(Squad.BossGroup);
        float edge = Conductor.GetGroundBouns().Max.X;
        foreach (Node unit in GetUnits(Squad.BossGroup) ?? [])
        {
            if (!unit.Exists())
            {
                continue;
            }

            unit.SetActive(true);
            if (unit.Get<Tov_Soldier>() is { isBoss: false } soldier)
            {
                // The escort starts a few steps beyond the end of the ground. How many is left to chance for each.
                unit.Position = unit.Position with { X = edge + 1 + Chance.Whole(1, 6) };
                soldier.SetFsmState("Idle");
            }
        }
    }

    /// <summary>Lets a stage's boss land.</summary>
    public void DropBoss()
    {
        if (Present(GetUnits(Squad.BossGroup) ?? []).LastOrDefault(static soldier => soldier.isBoss) is not { } boss)
        {
            Log.Error("There is no boss to land");
            return;
        }

        LandBoss(boss, Conductor.GetGroundBouns().Max.X - BossInset);
        if (Conductor.gameUI is { } screen)
        {
            screen.SetBossAlarm(false);
            screen.GaugeDown();
            screen.SetEnemyEventPanel(boss, Tov_ScenarioEventPanel.Arrival);
        }
    }

    /// <summary>Lets the boss of a wave land.</summary>
    public void DropBoss(Node boss)
    {
        if (boss.Get<Tov_Soldier>() is { } soldier)
        {
            LandBoss(soldier, (Conductor.sceneMap?.mapBound.Max.X ?? boss.Position.X) - WaveBossInset);
        }
    }

    /// <summary>Lets a boss land, with the sound of the battle's mode.</summary>
    private void LandBoss(Tov_Soldier boss, float x)
    {
        switch (Conductor.sceneGameType)
        {
            case Tov_SceneGameType.Scenario:
                Tov_SoundManager.Play(SoundId.BossLanding);
                break;
            case Tov_SceneGameType.Raid:
                Tov_SoundManager.Play(SoundId.RaidLanding);
                break;
        }

        Node? effect = BeginLanding(boss, x, isBoss: true);
        StartRoutine(BossDropAnim(effect, boss));
        StartRoutine(BossKnockBack());
    }

    /// <summary>Lets a boss speak and act when the landing is over.</summary>
    private IEnumerator<Wait> BossDropAnim(Node? effect, Tov_Soldier boss)
    {
        yield return Wait.Seconds(LandingTime);
        EndLanding(effect);
        if (boss.Exists())
        {
            Tov_SoundManager.Instance.PlayVoice("drop", boss.anim.Node.Name);
            BeginToAct(boss);
            actionBossDrop?.Invoke();
        }
    }

    /// <summary>Throws the player's army back, since every boss is an enemy.</summary>
    private IEnumerator<Wait> BossKnockBack() => UnitKnockBack(Tov_SideLayer.Player);

    /// <summary>
    /// Moves a unit to the x at which it lands, shakes the camera and begins the landing's effect. If the effect is missing, the unit lands without
    /// it.
    /// </summary>
    private Node? BeginLanding(Tov_Soldier soldier, float x, bool isBoss)
    {
        Conductor.camControl?.SetShakeValue(HeavyShake);
        Conductor.camControl?.CameraShake();
        soldier.Node.Position = soldier.Node.Position with { X = x };
        Node? pooled = kObjectPool.Instance.PopFromPool(bossEffectName);
        Node? effect = pooled ?? Tov_AssetLoader.Instance.InstantiateFromFile("effect", bossEffectName);
        effect?.Position = soldier.Node.Position;

        // The effect's template says where in its picture the unit stands.
        effect?.Get<Tov_BossEffect>()?.SetEffect(soldier.Node, isBoss);
        return effect;
    }

    /// <summary>
    /// Throws a side back by the shock of a landing, but no unit that is just about to attack. Nobody can dodge the shock. Its damage of 1 isn't shown.
    /// </summary>
    private IEnumerator<Wait> UnitKnockBack(Tov_SideLayer side)
    {
        yield return Wait.Seconds(ShockDelay);
        var shock = new Tov_DamageInfo
        {
            hitType = Tov_HitType.Knockback,
            damage = 1,
            knockbackValue = Conductor.sceneGameType == Tov_SceneGameType.Raid ? RaidPush : Push,
            direction = side == Tov_SideLayer.Enemy ? Vector2.UnitX : -Vector2.UnitX,
            drop = true,
        };
        foreach (Tov_Soldier soldier in GetUnits(side))
        {
            if (soldier.Exists())
            {
                soldier.GetDamage(shock, force: true);
            }
        }
    }

    private void EndLanding(Node? effect)
    {
        if (effect.Exists())
        {
            Tov_Utility.Destroy(effect, bossEffectName);
        }
    }

    /// <summary>
    /// Lets a unit act after its landing. One that was frozen, stunned or thrown into the air meanwhile acts by itself when that ends.
    /// </summary>
    private static void BeginToAct(Tov_Soldier soldier)
    {
        bool isFlying = soldier.IsThrown && soldier.sfsm.curStateName == "Hit";
        if (!soldier.isDead && !soldier.conditionManager.IsStiff() && !isFlying)
        {
            soldier.SetFsmState(AfterLanding);
        }
    }
}
