using Stagecraft;

namespace Hollin.TovRPG;

// How the server hears of the battle. Each attempt sends a new report; what counts once is told once.
public sealed partial class Tov_ScenarioScene
{
    /// <summary>Game seconds between two messages that the network is away.</summary>
    private const float NoticeTime = 30;

    // Items under which rewards stand that no drop brought.
    private const int ExperienceStone = 101;
    private const int CollectionItem = 400;

    public Tov_NetStageEnd? netStageEnd;
    public Tov_NetSectionCheck? netSectionCheck;

    private Mission[]? missions;

    /// <summary>Is this login still the newest?</summary>
    public void CheckSection()
    {
        if (netSectionCheck != null)
        {
            return;
        }

        netSectionCheck = new Tov_NetSectionCheck { data = new Tov_NetSectionCheck.userData { auth_key = Player.authKey } };
        netSectionCheck.ResultEvent(ResultSection);
        netSectionCheck.Request(Player.userKey);
    }

    public void ResultSection(bool success)
    {
        Tov_NetSectionCheck check = netSectionCheck!;
        netSectionCheck = null;
        if (success && check.ResultCode == Tov_NetErrorCode.SUCCESS && !check.resultInfo.auth_result)
        {
            string key = check.resultInfo.type switch { 0 => "SystemMessage_14", 1 => "SystemMessage_11", _ => "SystemMessage_16" };
            Tov_MessageManager.Instance.SetMessagePopup(Tov_Language.STR(key), Logout);
        }
        else
        {
            sceneController.StartRoutine(CheckNetworkGameEnd());
        }
    }

    public void Logout() => Tov_GameManager.Instance.SetToTitle();

    /// <summary>Reports as soon as the network can be reached.</summary>
    public IEnumerator<Wait> CheckNetworkGameEnd()
    {
        Stage stage = sceneController.Stage;
        float told = stage.Clock.Time;
        while (stage.Device.Network() == Reach.None)
        {
            if (stage.Clock.Time - told > NoticeTime)
            {
                told = stage.Clock.Time;
                TellNoNetwork();
            }

            yield return Wait.Frame;
        }

        SendGameEnd(resultInfo.clear);
    }

    public void SendGameEnd(bool bWin)
    {
        missions ??= TellMissions(bWin);
        netStageEnd = new Tov_NetStageEnd
        {
            data = new Tov_NetStageEnd.userData
            {
                stage_tid = stageNum + 1,
                time = bWin ? ValueGuard.CheckValue(Player.level, Player.heroInven.Count, Tov_GameManager.Instance.startGameTime) : 0,
                gold = resultInfo.inGameGold,
                slot = Player.scenarioSquad + 1,
                clear_status = bWin ? resultInfo.star : 0,
                item = [.. resultInfo.getItems!.Select(static item => new Tov_NetStageEnd.ItemData { type = item.Key, cnt = item.Value })],
                mission = missions,
            },
        };
        if (!Tov_Network.Instance.netEnable)
        {
            netStageEnd.resultInfo = OfflineStageEnd.Answer(netStageEnd.data);
        }

        netStageEnd.ResultEvent(GameEndResult);
        netStageEnd.Request(Player.userKey);
    }

    public void GameEndResult(bool success)
    {
        if (success)
        {
            TakeAnswer(netStageEnd!.resultInfo);
            sceneController.SetResultUI();
            foreach (Mission mission in netStageEnd.resultInfo.mission_list ?? [])
            {
                Player.missionManager.MissionClearResult(mission.type, mission.idx, mission.cnt);
            }
        }
        else if (netStageEnd!.ResultCode == Tov_NetErrorCode.CONNECTION_ERROR)
        {
            TellNoNetwork();
            sceneController.StartRoutine(CheckNetworkGameEnd());
        }
        else
        {
            // Nothing of the battle is left, so the message is the way out.
            Tov_GameManager.Instance.NetErrorMessage(netStageEnd.ResultCode, sceneController.GameEnd);
        }
    }

    private static void TellNoNetwork() => Tov_MessageManager.Instance.ShowToast(Tov_Language.STR("ToastMessage_50"), 0);

    private void TakeAnswer(Tov_NetStageEnd.ResultInfo answer)
    {
        resultInfo.userLevel = answer.char_lv;
        resultInfo.userExp = answer.char_exp;
        resultInfo.getExp = answer.reward_char_exp;
        resultInfo.getHeroExp = answer.reward_general_exp;
        resultInfo.getGold = answer.reward_gold;
        resultInfo.getGuildPoint = answer.reward_guild_pt;
        resultInfo.rewardType = answer.first_type;
        resultInfo.rewardCount = answer.first_cnt;
        Tov_TutorialManager.Instance.MarkStorySeen(stageNum + 1);
        Dictionary<int, int> items = resultInfo.getItems!;
        items[ExperienceStone] = items.GetValueOrDefault(ExperienceStone) + answer.reward_stone;
        if (answer.first_type > 0 && (stageNum + 1) % Player.scenarioManager.StageCountInChapter == 0)
        {
            sceneController.Stage.Preferences.Set("chapter_clear", 1);
        }

        if (answer.collect_event_cnt > 0)
        {
            items[CollectionItem] = items.GetValueOrDefault(CollectionItem) + answer.collect_event_cnt;
            Tov_GameEventManager.Instance.MissionCount(answer.collect_event_cnt);
        }
    }
}
