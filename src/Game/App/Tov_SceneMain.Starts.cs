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
            new Tov_NetStageStart { data = new Tov_NetStageStart.userData { slot = Player.scenarioSquad + 1, stage_tid = scenario.CurSelectStage + 1 } },
            answer =>
            {
                Player.ticket = answer.resultInfo.user_ticket;
                Manager.SetStartTime(answer.resultInfo.time);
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

        Tov_NetPvpMatchUser search = arena.selectMode > 0 ? new Tov_NetPvpMatchUser() : new Tov_NetPvp2MatchUser();
        search.data!.season_no = arena.seasonNum;
        Send(search, found => StartMatch(arena, found));
    }

    public void StartWeekDungeon()
    {
        Tov_WeekDungeonManager dungeon = Player.weekDungeonManager;
        Send(
            new Tov_NetWeekDungeonStart
            {
                data = new Tov_NetWeekDungeonStart.userData { day = dungeon.curWeekDay, lv = dungeon.difficulty + 1, country = dungeon.selectDungeonId },
            },
            answer => Begin(answer.resultInfo.time, Manager.SetWeekScene));
    }

    public void StartRaid() =>
        Send(new Tov_NetGuildRaidStart(), answer => Begin(answer.resultInfo.time, Manager.SetRaidScene));

    /// <param name="floor">The tower, by its number.</param>
    /// <param name="cash">1 pays with gems.</param>
    public void StartTower(int floor, int cash) => Send(
        new Tov_NetTopGameStart { data = new Tov_NetTopGameStart.userData { type = floor, cash = cash } },
        answer => Begin(answer.resultInfo.time, Manager.SetTowerScene),
        static code =>
        {
            if (code != Tov_NetErrorCode.PVP_SEASON_END)
            {
                return false;
            }

            Tov_MessageManager.Instance.SetMessagePopup(Tov_Language.STR("value_popup_pvp_season_end"));
            return true;
        });

    private void StartMatch(Tov_PvpManager arena, Tov_NetPvpMatchUser matchUser)
    {
        Tov_NetPvpGameStart start = arena.selectMode > 0 ? new Tov_NetPvpGameStart() : new Tov_NetPvp2GameStart();

        // Both kinds look at the arena's tickets.
        start.data!.cash = Player.pvpManager.matchCount <= 0 ? 1 : 0;
        Send(start, answer => Begin(answer.resultInfo.time, () => Manager.SetPvpScene(matchUser)));
    }

    private static void Begin(int time, Action changeScene)
    {
        Manager.startGameTime = time;
        changeScene();
    }

    /// <param name="request">With its body.</param>
    /// <param name="succeeded">Gets the request with its answer.</param>
    /// <param name="tellFailure">Gets the result code, and returns whether it has told the player.</param>
    private void Send<T>(T request, Action<T> succeeded, Func<int, bool>? tellFailure = null)
        where T : Tov_NetProtocol
    {
        request.ResultEvent(success =>
        {
            if (success)
            {
                succeeded(request);
                return;
            }

            if (UI.Exists())
            {
                UI.gameStart = false;
            }

            if (tellFailure?.Invoke(request.ResultCode) != true)
            {
                Manager.NetErrorMessage(request.ResultCode);
            }
        });
        request.Request(Player.userKey);
    }
}
