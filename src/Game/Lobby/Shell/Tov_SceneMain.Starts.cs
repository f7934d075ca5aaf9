using Stagecraft;

namespace Hollin.TovRPG;

// Battles that begin in the lobby: the server agrees, then the scene changes. Refused, the player stays and may press again.
public sealed partial class Tov_SceneMain
{
    public void StartGame()
    {
        Tov_ScenarioManager scenario = Player.scenarioManager;
        scenario.lastPlayChapter = scenario.CurSelectChapter;
        scenario.lastPlayStage = scenario.CurSelectStage;
        Send(
            new Tov_NetStageStart { data = new() { slot = Player.scenarioSquad + 1, stage_tid = scenario.CurSelectStage + 1 } },
            answer =>
            {
                Player.ticket = answer.user_ticket;
                Manager.SetStartTime(answer.time);
                Manager.SetGameScene();
                SetTicketAlarm();
            });
    }

    /// <param name="matchUser">The search that has found the opponent; null searches first.</param>
    public void StartPvpGame(Tov_NetPvpMatchUser? matchUser)
    {
        Tov_PvpManager arena = Player.PvpManager;
        if (matchUser != null)
        {
            StartMatch(arena, matchUser);
            return;
        }

        Tov_NetPvpMatchUser search = arena.MatchRequest();
        Send(search, _ => StartMatch(arena, search));
    }

    public void StartWeekDungeon()
    {
        Tov_WeekDungeonManager dungeon = Player.weekDungeonManager;
        Send(
            new Tov_NetWeekDungeonStart
            {
                data = new() { day = dungeon.curWeekDay, lv = dungeon.difficulty + 1, country = dungeon.selectDungeonId },
            },
            answer => Begin(answer.time, Manager.SetWeekScene));
    }

    public void StartRaid() =>
        Send(new Tov_NetGuildRaidStart(), answer => Begin(answer.time, Manager.SetRaidScene));

    /// <param name="floor">The tower, by its number.</param>
    /// <param name="cash">1 pays with gems.</param>
    public void StartTower(int floor, int cash) => Send(
        new Tov_NetTopGameStart { data = new() { type = floor, cash = cash } },
        answer =>
        {
            Player.topManager.gemsPaid = answer.sub_money;
            Begin(answer.time, Manager.SetTowerScene);
        },
        known: new()
        {
            [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_pvp_season_end")),
            [Tov_NetErrorCode.TOWER_CLOSED] = static () => Popups.Message(Tov_Language.STR("value_Tower_closed")),
        });

    private void StartMatch(Tov_PvpManager arena, Tov_NetPvpMatchUser matchUser)
    {
        Tov_NetPvpGameStart start = arena.IsLimitBattle ? new Tov_NetPvp2GameStart() : new Tov_NetPvpGameStart();

        // Whether gems may be taken depends on the regular arena's tickets in the limit battle too. The server still takes a ticket before it takes gems.
        start.data!.cash = Player.pvpManager.matchCount <= 0 ? 1 : 0;
        int gems = arena.matchCount <= 0 ? arena.GemPrice : 0;
        Send(start, answer =>
        {
            arena.gemsPaid = gems;
            Begin(answer.time, () => Manager.SetPvpScene(matchUser));
        });
    }

    private static void Begin(int time, Action changeScene)
    {
        Manager.startGameTime = time;
        changeScene();
    }

    /// <summary>Asks for a battle. After a refusal the start button works again.</summary>
    private void Send<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, Action<TAnswer> begin, Dictionary<int, Action>? known = null)
        where TBody : class, new()
        where TAnswer : class, new() => Player.Ask(request, apply: begin, known: known, failed: _ => UI?.gameStart = false);
}
