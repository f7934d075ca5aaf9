using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Sees to it that the first battle goes as its script says, however long the player takes.</summary>
public sealed class IntroStagehand : Component
{
    /// <summary>The farthest place from the field's middle to which the boss may go, in world units. Beyond it the boss would soon leave the picture.</summary>
    private const float StageEdge = 7;

    /// <summary>Lady Shear and her herald, who watch from a cloud. The animation's flag "leave" sends them away.</summary>
    public Animator court;

    /// <summary>The part of their health below which units that the script needs never fall.</summary>
    public float leastHealth;

    /// <summary>The number of enemy soldiers who stay alive until the third skill.</summary>
    public int crowd;

    /// <summary>The factor on the attack of the hero who casts the third skill.</summary>
    public float finalePower;

    /// <summary>The part of its health that the third skill leaves to the boss, so that it can run away.</summary>
    private const float LastHealth = 0.04f;

    /// <summary>The part below which the boss doesn't fall while that skill strikes. It is more than any single blow takes.</summary>
    private const float FinaleHealth = 0.35f;

    private bool isFinale;

    /// <summary>Whether the enemies are running away.</summary>
    private bool isRouted;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>Makes the third skill strong, and lets it strike the whole crowd down.</summary>
    public void BeginFinale(Tov_Soldier_Hero star)
    {
        star.status.attack *= finalePower;
        crowd = 0;
        isFinale = true;
    }

    /// <summary>
    /// Ends the fight after the third skill, which has nearly felled the boss. The last lines don't stop the clock, and blows behind them would seem to do
    /// nothing.
    /// </summary>
    public void EndFight()
    {
        Tov_SceneController.Instance.EndScene(bossesMove: false);
        if (Units.GetBossUnit() is { isDead: false } boss)
        {
            boss.status.health = boss.MaxHp() * LastHealth;
            boss.hpUI?.SetHp(LastHealth);
        }
    }

    public void SendCourtAway() => court.SetFlag("leave", true);

    /// <summary>Lets the enemies who are left run away and the company cheer.</summary>
    public void Rout()
    {
        isRouted = true;

        // Everybody stops first, if the fight hasn't ended yet. If this counted as a victory, the boss would keep moving.
        Tov_SceneController.Instance.EndScene(bossesMove: false);

        // The camera stays where it is.
        Units.focusEnable = false;
        foreach (Tov_Soldier foe in Units.GetUnits(Tov_SideLayer.Enemy).Where(static foe => !foe.isDead))
        {
            foe.SetFsmState("Run");
        }

        Array.ForEach(Units.GetUnits(Tov_SideLayer.Player), static friend => friend.anim.SetFlag("victory", true));
    }

    protected override void OnUpdate()
    {
        Units.playerHeros.ForEach(hero => Sustain(hero, leastHealth));
        if (!Tov_SceneController.Instance.SceneEnd)
        {
            Units.enemyHeros.ForEach(boss => Sustain(boss, isFinale ? FinaleHealth : leastHealth));
        }

        // The boss casts no skill, since the player is about to learn how to cast one. So its skill never charges up.
        Units.enemyHeros.ForEach(static boss => boss.Get<Tov_Soldier_Hero>()?.skillCool = 0);
        if (!isRouted)
        {
            Units.enemyHeros.ForEach(KeepOnStage);
        }

        foreach (Node soldier in Units.enemySoldiers.TakeLast(crowd))
        {
            Sustain(soldier, leastHealth);
        }
    }

    /// <summary>Keeps the boss on the field, however long the player waits, until the script lets it run.</summary>
    private static void KeepOnStage(Node boss)
    {
        if (boss.Exists() && boss.Position.X > StageEdge)
        {
            boss.Position = boss.Position with { X = StageEdge };
        }
    }

    /// <summary>Keeps a living unit from falling below a part of its health.</summary>
    private static void Sustain(Node unit, float least)
    {
        if (unit.Exists() && unit.Get<Tov_Soldier>() is { isDead: false, status.health: > 0 } soldier)
        {
            soldier.status.health = Math.Max(soldier.status.health, soldier.MaxHp() * least);
        }
    }
}
