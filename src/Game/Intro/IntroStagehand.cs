using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Sees to it that the first battle goes as its script says, however long the player takes.</summary>
public sealed class IntroStagehand : Component
{
    /// <summary>In world units across the field; beyond it the boss would soon be out of the picture.</summary>
    private const float StageEdge = 7;

    /// <summary>Lady Shear and her herald, who watch from a cloud. Its flag "leave" sends them away.</summary>
    public Animator court;

    /// <summary>Units that the script needs alive never fall below this part of their health.</summary>
    public float leastHealth;

    /// <summary>So many of the enemy's soldiers last until the third skill.</summary>
    public int crowd;

    /// <summary>The factor on the attack of whoever casts the third skill.</summary>
    public float finalePower;

    private bool isRouted;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public void BeginFinale(Tov_Soldier_Hero star)
    {
        star.status.attack *= finalePower;
        crowd = 0;
    }

    public void SendCourtAway() => court.SetFlag("leave", true);

    /// <summary>Whoever is left of the enemy runs, and the company cheers.</summary>
    public void Rout()
    {
        isRouted = true;
        Tov_SceneController.Instance.EndScene(clear: false);
        Units.focusEnable = false;
        foreach (Tov_Soldier foe in Units.GetUnits(Tov_SideLayer.Enemy).Where(static foe => !foe.isDead))
        {
            foe.SetFsmState("Run");
        }

        Array.ForEach(Units.GetUnits(Tov_SideLayer.Player), static friend => friend.anim.SetFlag("victory", true));
    }

    protected override void OnUpdate()
    {
        Units.playerHeros.ForEach(Sustain);
        Units.enemyHeros.ForEach(Sustain);

        // Skills are the player's lesson, and the boss's would get in between.
        Units.enemyHeros.ForEach(static boss => boss.Get<Tov_Soldier_Hero>()?.skillCool = 0);
        if (!isRouted)
        {
            Units.enemyHeros.ForEach(KeepOnStage);
        }

        for (int i = Math.Max(0, Units.enemySoldiers.Count - crowd); i < Units.enemySoldiers.Count; i++)
        {
            Sustain(Units.enemySoldiers[i]);
        }
    }

    /// <summary>However long the player waits, the boss isn't driven off before the script lets it run.</summary>
    private static void KeepOnStage(Node boss)
    {
        if (boss.Exists() && boss.Position.X > StageEdge)
        {
            boss.Position = boss.Position with { X = StageEdge };
        }
    }

    private void Sustain(Node unit)
    {
        if (unit.Exists() && unit.Get<Tov_Soldier>() is { isDead: false, status.health: > 0 } soldier)
        {
            soldier.status.health = Math.Max(soldier.status.health, soldier.MaxHp() * leastHealth);
        }
    }
}
