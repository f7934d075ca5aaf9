using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The rules of a duel, in the arena and in the guild war: two squads fight by themselves until one side has nobody left. If both fall together, the
/// player has lost. When the time is up, the side wins that has kept more of its health. A mode adds its map, its report and its way out.
/// </summary>
/// <typeparam name="TReport">The mode's end request.</typeparam>
public abstract class DuelScene<TReport>(Tov_SceneController controller) : ReportedBattle<TReport>(controller)
    where TReport : Tov_NetProtocol
{
    /// <summary>The game seconds that a duel lasts at most. Two squads that heal faster than they strike would never come to an end.</summary>
    private const float Longest = 180;

    /// <summary>The seconds before the end of that time at which the player is told of it.</summary>
    private const float Notice = 30;

    /// <summary>The game time at which the duel ends.</summary>
    private float end;

    private bool isTold;

    // The health of each side at the beginning.
    private float ownFullHealth, theirFullHealth;

    /// <summary>The player's heroes in this duel.</summary>
    protected abstract PlayerSquad OwnSquad { get; }

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    private DuelUI? Screen => sceneController.gameUI as DuelUI;

    public override void Init()
    {
        // The camera rests on the middle of the field instead of following the player's side.
        Units.focus = null;
        sceneController.camControl?.targetDeltaX = 0;
        sceneController.camControl?.fixedHorizental = true;
    }

    /// <summary>Puts both sides in play. The soldiers march in already, while the heroes still wait.</summary>
    public override void Ready()
    {
        Units.SetActiveUnit(DuelSquad.HeroGroup(Tov_SideLayer.Player));
        Units.SetActiveUnit(DuelSquad.HeroGroup(Tov_SideLayer.Enemy));
        Units.SetActiveUnit(DuelSquad.SoldierGroup(Tov_SideLayer.Player));
        Units.SetActiveUnit(DuelSquad.SoldierGroup(Tov_SideLayer.Enemy));
        Units.SetAutoSkill(true);
        sceneController.March(DuelSquad.SoldierGroup(Tov_SideLayer.Player));
        sceneController.March(DuelSquad.SoldierGroup(Tov_SideLayer.Enemy));
    }

    public override void GameStart()
    {
        bGameEnd = false;
        end = sceneController.Stage.Clock.Time + Longest;
        ownFullHealth = Units.GetTotalMaxHP(Tov_SideLayer.Player);
        theirFullHealth = Units.GetTotalMaxHP(Tov_SideLayer.Enemy);
        SpeedUP(Screen?.bSpeedUp == true);

        // There is a fight only if both sides are in play.
        bool bothMarch = sceneController.March(DuelSquad.HeroGroup(Tov_SideLayer.Player))
            && sceneController.March(DuelSquad.HeroGroup(Tov_SideLayer.Enemy));
        sceneController.bStart = bothMarch;
    }

    public override void CheckGameEnd()
    {
        // The enemy comes first, so that the player loses if both sides fall together.
        sceneController.CheckEnemyWin(total: true);
        sceneController.CheckPlayerWin(total: true);
        CheckTime();
        Screen?.SetEnemyGauge();
        Screen?.SetPlayerGauge();
    }

    private void CheckTime()
    {
        float left = end - sceneController.Stage.Clock.Time;
        if (!sceneController.bStart || left > Notice)
        {
            return;
        }

        if (!isTold)
        {
            isTold = true;
            Popups.Toast(Tov_Language.STR("value_duel_time", Format.Number((int)Notice)));
        }

        if (left <= 0)
        {
            float ownPart = Units.GetTotalCurHP(Tov_SideLayer.Player) / ownFullHealth;
            float theirPart = Units.GetTotalCurHP(Tov_SideLayer.Enemy) / theirFullHealth;
            sceneController.EndByTime(won: ownPart > theirPart);
        }
    }

    public override void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
        if (side == Tov_SideLayer.Enemy)
        {
            Screen?.SetEnemyCount();
        }
        else
        {
            Screen?.SetPlayerCount();
        }
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        SpeedUP(false);
        bGameEnd = true;
        resultInfo.heros = [.. OwnSquad.Heroes.Select(static hero => hero?.heroId ?? 0)];
        resultInfo.star = clear ? Duel.Stars(resultInfo.heroDead) : 0;
        base.GameEnd(resultInfo, clear);
    }
}

/// <summary>What the rules, the screen and the server agree on.</summary>
public static class Duel
{
    /// <summary>The stars of a victory, by the number of heroes that the winner has lost.</summary>
    public static int Stars(int heroesLost) => heroesLost switch
    {
        <= 0 => 3,
        <= 2 => 2,
        _ => 1,
    };
}
