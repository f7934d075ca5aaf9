using Stagecraft;

namespace Hollin.TovRPG;

// How a battle ends, in the order of this file. The rules of the mode find that it is decided (CheckPlayerWin to ForceEnd). Everybody stands still
// (EndScene), and the player sees how it ends (PlayEnd). The jingle sounds (GameResult), and the rules report to the server. Its answer brings the
// result's screen (SetResultUI), from which the player leaves (GameEnd). When a boss falls, ScenarioBossKill takes the place of the first step.
public partial class Tov_SceneController
{
    /// <summary>The game seconds from the decision to the result. When a boss has fallen, its army flees after them, and the result comes later.</summary>
    private const float EndDelay = 1.5f;

    /// <summary>Whether the server has taken the battle's report, so that nothing can be lost any more.</summary>
    private bool isReported;

    private bool IsFighting => bStart && !bWillEnd;

    /// <summary>Ends the battle with a victory when the enemy has nobody left.</summary>
    /// <param name="total">Whether soldiers count too, not only heroes.</param>
    public void CheckPlayerWin(bool total)
    {
        if (IsFighting && UnitsLeft(Tov_SideLayer.Enemy, total) <= 0)
        {
            Decide(won: true, bossesMove: true);
        }
    }

    /// <summary>Ends the battle with a defeat when the player has nobody left.</summary>
    /// <param name="total">Whether soldiers count too, not only heroes.</param>
    public void CheckEnemyWin(bool total)
    {
        if (IsFighting && UnitsLeft(Tov_SideLayer.Player, total) <= 0)
        {
            Decide(won: false, bossesMove: false);
        }
    }

    /// <summary>Ends a raid with a defeat because its time is up. The bosses keep moving.</summary>
    public void CheckEnd() => EndByTime(won: false);

    /// <summary>Ends the battle because its time is up.</summary>
    public void EndByTime(bool won)
    {
        if (IsFighting)
        {
            Decide(won, bossesMove: true);
        }
    }

    /// <summary>
    /// Ends the battle with a victory because the squad has come to the end of a map on which nobody has to fall. Reserved: the game has no such map.
    /// </summary>
    public void ReachEnd()
    {
        if (IsFighting)
        {
            Decide(won: true, bossesMove: true);
        }
    }

    /// <summary>Ends the battle at once because the player leaves. That counts as a defeat. Nothing happens if the battle was decided before.</summary>
    public void ForceEnd()
    {
        if (!IsFighting)
        {
            return;
        }

        bForceEnd = true;
        EndScene(bossesMove: false);
        gameScene?.GameEnd(resultInfo, clear: false);
    }

    /// <summary>Ends the fight, and the battle a moment later.</summary>
    /// <param name="won">Whether the player has won.</param>
    /// <param name="bossesMove">Whether the enemy's bosses keep moving.</param>
    private void Decide(bool won, bool bossesMove)
    {
        EndScene(bossesMove);
        StartRoutine(DelayEnd(won, boss: null));
    }

    /// <summary>The number of units that a side still has, with its soldiers or without them.</summary>
    private static int UnitsLeft(Tov_SideLayer side, bool withSoldiers)
    {
        if (withSoldiers)
        {
            return Units.GetTotalUnitCount(side);
        }

        return side == Tov_SideLayer.Player ? Units.PlayerHeroCount : Units.EnemyHeroCount;
    }

    /// <summary>Ends the fight: no hit counts any more, and everybody stands still. Nothing happens if there is no fight.</summary>
    /// <param name="bossesMove">Whether the enemy's bosses keep moving.</param>
    public virtual void EndScene(bool bossesMove)
    {
        if (!bStart)
        {
            return;
        }

        bStart = false;
        bWillEnd = true;
        if (sceneMap.Exists())
        {
            sceneMap.enemyAutoSkill = false;
        }

        Tov_Soldier[] everybody = [.. Units.GetUnits(Tov_SideLayer.Player), .. Units.GetUnits(Tov_SideLayer.Enemy)];
        foreach (Tov_Soldier soldier in everybody)
        {
            bool keepsMoving = bossesMove && soldier.isBoss && soldier.sideLayer != Tov_SideLayer.Player;
            if (!keepsMoving)
            {
                soldier.SetFsmState("Wait");
            }
        }

        Units.SkillClear();

        // A skill may have made the field dark.
        ChangeSceneColor(1, 1, 1, 1);
    }

    /// <summary>What happens between the end of the fight and the result.</summary>
    /// <param name="success">Whether the player has won.</param>
    /// <param name="boss">The boss whose death has ended the battle, or null.</param>
    protected virtual IEnumerator<Wait> DelayEnd(bool success, Node? boss)
    {
        TellGuideOfEnd();
        return PlayEnd(success, boss, bossFade: 0);
    }

    /// <summary>Tells the guide to the first stages, if the player hasn't finished it. Reserved: the present guide doesn't listen.</summary>
    protected void TellGuideOfEnd()
    {
        if (sceneGameType == Tov_SceneGameType.Scenario && IsGuided)
        {
            Tov_TutorialManager.Instance.actionGameEnd?.Invoke();
        }
    }

    /// <summary>
    /// Waits, lets the army of a fallen boss run away, fades the boss out over <paramref name="bossFade"/> seconds, and gives the result.
    /// </summary>
    protected IEnumerator<Wait> PlayEnd(bool success, Node? boss, float bossFade)
    {
        yield return Wait.Seconds(EndDelay);
        if (boss != null)
        {
            // The seconds for which the army still stands there, and those for which it runs before the boss fades.
            const float ArmyStays = 1.7f, ArmyFlees = 1.5f;
            Tov_Soldier[] army = Units.GetUnits(Tov_SideLayer.Enemy);
            yield return Wait.Seconds(ArmyStays);
            Retreat(army, boss);
            yield return Wait.Seconds(ArmyFlees);
            for (float passed = 0; passed < bossFade; passed += Stage.Clock.Delta)
            {
                boss.GetBelow<Tov_SpriteColor>()?.SetSpriteColor(Colour.White.WithAlpha(1 - (passed / bossFade)));
                yield return Wait.Frame;
            }

            Units.KillUnit(boss, hero: true);
        }

        GameResult(success);
    }

    /// <summary>Lets the army run away from the field, where its boss still lies.</summary>
    private static void Retreat(Tov_Soldier[] army, Node boss)
    {
        foreach (Tov_Soldier soldier in army)
        {
            // Drummers and their like have nowhere to run.
            if (soldier.Exists() && soldier.Node != boss && soldier.sfsm.GetState("Run") != null)
            {
                soldier.SetFsmState("Run");
            }
        }

        // The camera stays where it is.
        Units.focusEnable = false;
        Tov_BubbleManager.Instance.EnemyRunBubble();
    }

    /// <summary>Plays the jingle, and lets the rules of the mode go on: they report the battle and call <see cref="SetResultUI"/>.</summary>
    public void GameResult(bool clear)
    {
        // Whatever still runs for the fight ends here.
        StopRoutines();
        Tov_ItemManager.Instance.SetEnable(false);
        if (clear)
        {
            Tov_ItemManager.Instance.CountDropsLeft();
        }

        // A raid has no jingle. It always ends as a defeat, when the squad has fallen or the time is up, and yet its score is a success.
        SoundId jingle = clear ? SoundId.JingleVictory : SoundId.JingleDefeat;
        Tov_SoundManager.Instance.EndBattle(sceneGameType == Tov_SceneGameType.Raid ? null : (int)jingle, battleClip, battleDrums);
        if (clear && Units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO) is [var hero, ..])
        {
            Tov_SoundManager.Instance.Cheer(hero.anim.Node.Name);
        }

        gameScene?.GameEnd(resultInfo, clear);
    }

    /// <summary>Shows the result after the server has taken the report. If the player has left, the battle closes at once.</summary>
    public void SetResultUI()
    {
        isReported = true;
        if (camControl.Exists())
        {
            // The last skill may have left the camera in a close look.
            camControl.SetCameraSize(camControl.orthoSize);
            camControl.Node.Position = camControl.Node.Position with { Y = 0 };
        }

        if (bForceEnd)
        {
            GameEnd();
        }
        else
        {
            // Late presses are still meant for the battle, so they mustn't count. Messages about them are of no use any more.
            Stage.Input.TakeBySurprise();
            Tov_MessageManager.Instance.ClearToasts();
            gameUI?.GameEnd(resultInfo);
        }
    }

    /// <summary>Leaves the battle for the menu of its mode, once.</summary>
    public virtual void GameEnd()
    {
        if (sceneGameType == Tov_SceneGameType.Intro)
        {
            // Reserved: the intro's script ends it without this, since it has no menu to which it could lead.
            gameUI?.Reset();
        }
        else if (sceneManger)
        {
            // So a second call does nothing.
            sceneManger = false;
            gameScene?.Leave();
        }
    }

    /// <summary>What the player would lose by leaving now, or null for nothing. Code that lets the player leave must show it first.</summary>
    public Loss? LeavingCosts() => sceneManger && !isReported ? gameScene?.LeavingCosts() : null;
}
