using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The rules of a weekday dungeon: won when its boss falls, lost when no hero of the squad is left. Skills are cast by hand.</summary>
[BattleMode(Tov_SceneGameType.Week, "WeekDungeonUI")]
public sealed class Tov_DungeonScene(Tov_SceneController controller) : ReportedBattle<Tov_NetWeekDungeonEnd>(controller)
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_WeekDungeonManager Choice => Player.weekDungeonManager;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public override Node? Load() =>
        Tov_AssetLoader.Instance.InstantiateFromFile("weekmap", Tov_WeekDungeonManager.MapName(Choice.dungeonId, Choice.difficulty));

    /// <summary>Keeps the view between the left and the right side of the map.</summary>
    public override void Init() => sceneController.camControl?.fixedHorizental = true;

    /// <summary>Puts both sides in play.</summary>
    public override void Ready()
    {
        Units.SetActiveUnit(Squad.Group);
        Units.SetActiveUnit(Squad.EnemyGroup);
        sceneController.weekUI?.SetGameInfo();
    }

    /// <summary>Starts the battle. It runs even when a side has no units, so that the player can leave it.</summary>
    public override void GameStart()
    {
        sceneController.bStart = true;
        bool bothMarch = sceneController.March(Squad.Group) && sceneController.March(Squad.EnemyGroup);
        if (bothMarch)
        {
            // From now on the camera follows the squad, and more enemies join as the boss loses health.
            Units.focusEnable = true;
            Tov_EventManager.Instance.EventStart("BossHealthEvent");
        }
    }

    /// <summary>Only looks for a defeat. The victory comes with the fall of the boss, by <see cref="Tov_SceneController.ScenarioBossKill"/>.</summary>
    public override void CheckGameEnd() => sceneController.CheckEnemyWin(total: false);

    /// <summary>Only a victory takes tickets, so the player loses no more than the fight itself.</summary>
    public override Loss LeavingCosts() =>
        new(Tov_Language.STR("value_leave_dungeon"), new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/week-dungeon")));

    public override LostFight Describe(LostFight fight) => fight with
    {
        Power = SquadRules.Power(PlayerSquad.WeekDungeon.Heroes),
        RivalPower = Tov_Data.Instance.GetWeekDungeonInfoData(Choice.dungeonId)?.power[Choice.difficulty] ?? 0,
    };

    public override void Leave() => Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.WeekDungeon);

    protected override Tov_NetWeekDungeonEnd MakeReport(bool won)
    {
        // The server has counted the fight at its start. This only asks how far the guide mission is.
        Player.missionManager.CountForGuide(MissionEvent.DungeonFought);
        IEnumerable<Mission> wins = won ? BattleMissions.Counting(MissionEvent.DungeonWon) : [];
        return new()
        {
            data = new()
            {
                code = CheckValue(won), // proves a victory
                day = Choice.curWeekDay,
                lv = Choice.difficulty + 1,

                // This is the dungeon's element, which requests call a country.
                country = Choice.selectDungeonId,
                result = won ? 1 : 0,
                mission = [.. wins, .. BattleMissions.TakeCounters()],
            },
        };
    }

    protected override void TakeAnswer(Tov_NetWeekDungeonEnd report)
    {
        Tov_NetWeekDungeonEnd.ResultInfo answer = report.resultInfo;
        resultInfo.getGuildPoint = answer.guild_point;
        resultInfo.userLevel = answer.character_lv;
        resultInfo.userExp = answer.character_lv_exp;
        Choice.ticketTime = Wire.ReadTime(answer.daily_dungeon_ticket_dt);
        Player.missionManager.MissionClearResult(answer.mission);
    }
}
