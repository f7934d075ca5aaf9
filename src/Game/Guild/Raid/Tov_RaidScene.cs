using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The rules of the guild raid: the squad strikes bosses that come back stronger, until the time is up or nobody stands. There is no victory, only a
/// score.
/// </summary>
[BattleMode(Tov_SceneGameType.Raid, "ZombieRaideUI")]
public sealed class Tov_RaidScene(Tov_SceneController controller) : ReportedBattle<Tov_NetGuildRaidEnd>(controller)
{
    private const string Waves = "RegenEvent";

    /// <summary>The number of bosses that have fallen.</summary>
    public int killBoss;

    /// <summary>The number of other units that have fallen, on either side. Reserved: nothing reads it.</summary>
    public int killSoldier;

    /// <summary>
    /// The number of the player's heroes who have fallen, and that of the reserves who take their places. A squad of five slots has no reserves.
    /// </summary>
    public int playerIndex, playerGroupCount;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Whether the raid has brought at least one point, which is the least that screens show.</summary>
    private bool HasScored => sceneController.resultInfo.getScore >= Tov_RaidManager.ScorePerPoint;

    public override Node? Load() => Tov_AssetLoader.Instance.InstantiateFromFile("powermap", "Map_PowerTest");

    /// <summary>Keeps the view between the left and the right side of the map.</summary>
    public override void Init() => sceneController.camControl?.fixedHorizental = true;

    /// <summary>Puts both sides in play.</summary>
    public override void Ready()
    {
        killBoss = killSoldier = 0;
        playerGroupCount = PlayerSquad.Raid.Heroes.Skip(SquadRules.Size).Count(static hero => hero != null);

        // The squad stands on the map already, but this map makes no enemies by itself.
        sceneController.sceneMap?.LoadGroup(Squad.EnemyGroup, autoStart: false);
        Tov_UnitManager.Instance.SetActiveUnit(Squad.Group);
        Tov_UnitManager.Instance.SetActiveUnit(Squad.EnemyGroup);
    }

    public override void GameStart()
    {
        // March is false for a group that the map lacks. Without both groups the raid doesn't begin.
        bool bothMarch = sceneController.March(Squad.Group) && sceneController.March(Squad.EnemyGroup);
        if (bothMarch)
        {
            Tov_EventManager.Instance.EventStart(Waves);
            sceneController.bStart = true;
            bGameEnd = false;
            SpeedUP(sceneController.AutoSpeed);
        }
    }

    /// <summary>Ends the raid when neither a hero nor a soldier of the player stands. The screen ends it when the time is up.</summary>
    public override void CheckGameEnd() => sceneController.CheckEnemyWin(total: true);

    public override void CountFall(Tov_Soldier soldier)
    {
        if (soldier.isBoss)
        {
            killBoss++;
        }
        else
        {
            killSoldier++;
        }
    }

    /// <summary>
    /// Lets a hero in reserve take the place of one who has fallen. Reserved: nobody is in reserve, as <see cref="playerGroupCount"/> tells.
    /// </summary>
    public override void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
        if (side != Tov_SideLayer.Player || !isHero)
        {
            return;
        }

        playerIndex++;
        if (playerIndex <= playerGroupCount)
        {
            string reserve = $"{Squad.Group}_{playerIndex}";
            sceneController.sceneMap?.LoadGroup(reserve, autoStart: false);
            Tov_UnitManager.Instance.UnitDrop(reserve, index: 0);
            sceneController.March(reserve);
        }
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        // Once the raid counts as over, its speed can't be changed any more.
        SpeedUP(false);
        bGameEnd = true;
        Tov_EventManager.Instance.EventDisable(Waves);
        base.GameEnd(resultInfo, clear);
    }

    /// <summary>If the program ends during a raid, the next login gives the ticket back, if it comes within a day.</summary>
    public override bool IsOwed => true;

    public override string OwedText => HasScored ? Tov_Language.STR("value_close_raid") : base.OwedText;

    public override Loss LeavingCosts()
    {
        LostThing ticket = LostThing.Of(Tov_Property.Ticket_Power, 1);
        if (!HasScored)
        {
            return new(Tov_Language.STR("value_leave_raid_start"), ticket);
        }

        string score = GuildLook.Score(sceneController.resultInfo.getScore);
        var points = new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/raid"), score);
        return new(Tov_Language.STR("value_leave_raid", score), ticket, points);
    }

    /// <summary>Nobody wins a raid, so it says nothing how much health the enemies had left.</summary>
    public override LostFight Describe(LostFight fight) => fight with
    {
        Left = null,
        Power = SquadRules.Power(PlayerSquad.Raid.Heroes),
    };

    public override void Leave() => Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.Guild);

    protected override Tov_NetGuildRaidEnd MakeReport(bool won) => new()
    {
        data = new()
        {
            // A raid is never won, but its score needs the same proof as a victory.
            code = CheckValue(won: true),
            score = resultInfo.getScore,
            boss_cnt = killBoss,
            mission = [.. BattleMissions.Counting(MissionEvent.RaidFought), .. BattleMissions.TakeCounters()],
        },
    };

    protected override void TakeAnswer(Tov_NetGuildRaidEnd report)
    {
        Tov_NetGuildRaidEnd.ResultInfo answer = report.resultInfo;
        resultInfo.getScore = answer.score;
        resultInfo.getItems = [];
        (int, int)[] rewards = [(answer.reward_type1, answer.reward_cnt1), (answer.reward_type2, answer.reward_cnt2)];
        foreach ((int item, int count) in rewards)
        {
            if (count > 0)
            {
                resultInfo.getItems[item] = resultInfo.getItems.GetValueOrDefault(item) + count;
                Player.Add((Tov_Property)item, count);
            }
        }

        Tov_RaidManager raid = Player.raidManager;
        raid.battleCount = answer.ticket;
        raid.rankScore = answer.total_score;

        // The old record stays, since the screen with the result compares the new score with it. But if the server now names a lower record, a new season has
        // begun during the raid.
        bool isNewSeason = answer.best_score < raid.myRankScore;
        if (isNewSeason)
        {
            raid.myRankScore = 0;
        }

        Player.missionManager.MissionClearResult(answer.mission);
    }
}
