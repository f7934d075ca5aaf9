using Stagecraft;

namespace Hollin.TovRPG;

// The battles that begin in the main scene. First the server agrees, then the scene changes. If it refuses, the player stays and can press again.
public sealed partial class Tov_SceneMain
{
    /// <summary>Asks for the chosen stage of the campaign.</summary>
    public void StartGame()
    {
        Tov_ScenarioManager scenario = Player.scenarioManager;
        scenario.lastPlayStage = scenario.CurSelectStage;

        // Requests count squads and stages from 1, and the game from 0.
        Send(
            new Tov_NetStageStart { data = new() { slot = Player.scenarioSquad + 1, stage_tid = scenario.CurSelectStage + 1 } },
            answer =>
            {
                Player.ticket = answer.user_ticket;
                scenario.isBattleNew = true;

                // This answer has the time as a text, so it doesn't go through Begin.
                Manager.SetStartTime(answer.time);
                Manager.SetGameScene();
                SetTicketAlarm();
            });
    }

    /// <summary>Asks for a match of the arena or of the limit battle.</summary>
    /// <param name="matchUser">The search that has found the opponent, or null to search first. The game always gives null.</param>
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
            answer => Begin(answer.time, Manager.SetWeekScene),
            known: new()
            {
                // The player was quicker than the answer that says how many tickets are left.
                [Tov_NetErrorCode.NOT_ENOUGH_TICKET] = static () => Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughDungeonTickets)),

                // The day has ended while the request was on its way.
                [Tov_NetErrorCode.NOT_POSSIBLE] = () => Popups.Refuse(Tov_WeekDungeonUI.ClosedUntil(dungeon.curWeekDay)),
            });
    }

    public void StartRaid() =>
        Send(new Tov_NetGuildRaidStart(), answer => Begin(answer.time, Manager.SetRaidScene));

    /// <summary>Asks for the next floor of a tower.</summary>
    /// <param name="tower">The tower's <see cref="Tov_TopManager.Element"/>, by which requests name it.</param>
    /// <param name="cash">1 to pay with gems, 0 to pay with a ticket.</param>
    public void StartTower(int tower, int cash) => Send(
        new Tov_NetTopGameStart { data = new() { type = tower, cash = cash } },
        answer =>
        {
            Player.topManager.gemsPaid = answer.sub_money;
            Begin(answer.time, Manager.SetTowerScene);
        },
        known: new()
        {
            // The game's own server answers only with the second of these.
            [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_pvp_season_end")),
            [Tov_NetErrorCode.TOWER_CLOSED] = static () => Popups.Message(Tov_Language.STR("value_Tower_closed")),
        });

    /// <summary>Asks for the duel itself, against the opponent that the search has found.</summary>
    private void StartMatch(Tov_PvpManager arena, Tov_NetPvpMatchUser matchUser)
    {
        Tov_NetPvpGameStart start = arena.IsLimitBattle ? new Tov_NetPvp2GameStart() : new Tov_NetPvpGameStart();

        // The server may take gems if the player has no ticket for the regular arena. The request says the same for the limit battle, where it makes no
        // difference: nobody gets into that one without a ticket (see Tov_PvpMenuUI.OnBtnMatchStart), and with a ticket the server takes no gems.
        Tov_PvpManager regularArena = Player.pvpManager;
        start.data!.cash = regularArena.matchCount <= 0 ? 1 : 0;
        int gems = arena.matchCount <= 0 ? arena.GemPrice : 0;
        Send(start, answer =>
        {
            arena.gemsPaid = gems;
            Begin(answer.time, () => Manager.SetPvpScene(matchUser));
        });
    }

    /// <summary>Changes to the battle.</summary>
    /// <param name="time">The server's time of the start, by which the report proves a victory.</param>
    /// <param name="changeScene">Changes to the scene of the mode.</param>
    private static void Begin(int time, Action changeScene)
    {
        Manager.startGameTime = time;
        changeScene();
    }

    /// <summary>Asks for a battle. After a refusal the start button works again.</summary>
    private void Send<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, Action<TAnswer> begin, Dictionary<int, Action>? known = null)
        where TBody : class, new()
        where TAnswer : class, new() => Player.Ask(request, apply: begin, known: known, failed: code =>
        {
            UI?.gameStart = false;
            Tov_NetBattleMissed.TellAfter(code);
        });
}
