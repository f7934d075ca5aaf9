using System.Globalization;

namespace Hollin.TovRPG;

// The way from the end of the fight to the server's answer, in the order in which it happens.
public sealed partial class Tov_ScenarioScene
{
    private const int Elixir = (int)Tov_Property.Upgrade_1;

    /// <summary>The seconds in which the last sparks and most coins disappear. A story would stop them in mid-air.</summary>
    private const float LastSparks = 1.2f;

    /// <summary>Tells the rest of the story after a victory, or begins to report at once. After the story <see cref="StoryEnd"/> sends the report.</summary>
    protected override void BeginReport()
    {
        if (resultInfo.clear && HasStoryEnd())
        {
            sceneController.After(LastSparks, () => Tell(Tov_StageStoryManager.AfterFight));
        }
        else
        {
            CheckSection();
        }
    }

    /// <summary>Asks whether this login is still the newest before the report is sent. If the check itself fails, the report goes ahead.</summary>
    public void CheckSection() => sceneController.Ask(
        new Tov_NetSectionCheck { data = new() { auth_key = Player.authKey } },
        show: ResultSection,
        failed: _ => base.BeginReport(),
        busy: false,
        quiet: true);

    /// <summary>Reports the battle, or signs the player out who has signed in elsewhere meanwhile.</summary>
    public void ResultSection(Tov_NetSectionCheck.ResultInfo answer)
    {
        if (Tov_GameManager.WhyLoginEnded(answer) is { } key)
        {
            // The battle is over, so the back key must lead out of it too.
            Popups.Message(Tov_Language.STR(key))?.closed = Logout;
        }
        else
        {
            base.BeginReport();
        }
    }

    /// <summary>Goes back to the title, after the player has signed in elsewhere.</summary>
    public void Logout() => Tov_GameManager.Instance.SetToTitle();

    protected override Tov_NetStageEnd MakeReport(bool won)
    {
        IEnumerable<Mission> wins = won ? BattleMissions.Counting(MissionEvent.StageWon) : [];
        var report = new Tov_NetStageEnd
        {
            data = new()
            {
                // The server counts stages and squads from 1.
                stage_tid = stageNum + 1,

                // In spite of its name this isn't a time: it carries the proof of a victory.
                time = CheckValue(won),
                gold = resultInfo.inGameGold,
                slot = Player.scenarioSquad + 1,
                clear_status = won ? resultInfo.star : 0,
                item = [.. resultInfo.getItems!.Select(static item => new Tov_NetStageEnd.ItemData { type = item.Key, cnt = item.Value })],
                mission = [.. wins, .. BattleMissions.TakeCounters()],
            },
        };
        if (!Tov_Network.Instance.netEnable)
        {
            report.resultInfo = OfflineStageEnd.Answer(report.data);
        }

        return report;
    }

    protected override void TakeAnswer(Tov_NetStageEnd report)
    {
        Tov_NetStageEnd.ResultInfo answer = report.resultInfo;
        Player.missionManager.MissionClearResult(answer.mission_list);
        resultInfo.userLevel = answer.char_lv;
        resultInfo.userExp = answer.char_exp;
        resultInfo.getExp = answer.reward_char_exp;
        resultInfo.getHeroExp = answer.reward_general_exp;
        resultInfo.getGold = answer.reward_gold;
        resultInfo.getGuildPoint = answer.reward_guild_pt;
        resultInfo.rewardType = answer.first_type;
        resultInfo.rewardCount = answer.first_cnt;
        NoteProgress(isFirstVictory: answer.first_type > 0);
        NoteItems(answer);
    }

    /// <summary>Notes for the map, the missions and the statistics how far the player has come.</summary>
    /// <param name="isFirstVictory">Whether the player has won the stage for the first time. Only that victory has a reward of its own.</param>
    private void NoteProgress(bool isFirstVictory)
    {
        Tov_TutorialManager.Instance.MarkStorySeen(stageNum + 1);
        if (resultInfo.clear)
        {
            Player.scenarioManager.NoteVictory(stageNum);
            CountChapter();

            // The server counts the victory with this report, so the guide mission asks for its count afterwards.
            Player.missionManager.CountForGuide(MissionEvent.StageWon);
        }

        bool isLastOfChapter = (stageNum + 1) % Player.scenarioManager.StageCountInChapter == 0;
        if (isFirstVictory && isLastOfChapter)
        {
            // The map celebrates it when the player is back there.
            sceneController.Stage.Preferences.Set(PreferenceKey.ChapterCleared, 1);
        }
    }

    /// <summary>Adds what the server gives to the items that the player has gathered in the battle.</summary>
    private void NoteItems(Tov_NetStageEnd.ResultInfo answer)
    {
        Dictionary<int, int> items = resultInfo.getItems!;
        items[Elixir] = items.GetValueOrDefault(Elixir) + answer.reward_stone;
        if (answer.collect_event_cnt > 0)
        {
            items[ItemData.PaperLantern] = items.GetValueOrDefault(ItemData.PaperLantern) + answer.collect_event_cnt;
            Tov_GameEventManager.Instance.MissionCount(answer.collect_event_cnt);
        }
    }

    /// <summary>
    /// Tells the publisher's statistics of a victory on the first stage of a chapter, from the second chapter to the eleventh. They know no later ones. Like
    /// the stages, they count chapters from 0, so the second one is number 1.
    /// </summary>
    private void CountChapter()
    {
        // The first stage of the eleventh chapter.
        const int LastCountedStage = 80;
        int inChapter = Player.scenarioManager.StageCountInChapter;
        bool isFirstOfChapter = stageNum % inChapter == 0;
        if (isFirstOfChapter && stageNum is > 0 and <= LastCountedStage)
        {
            Tov_GameManager.Instance.ZPSDK.AfSendEvent(
                string.Create(CultureInfo.InvariantCulture, $"af_campaign_chapter_{stageNum / inChapter}_{stageNum}"),
                Player.userKey.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Reports a hero as captured and ignores the answer. Reserved: nothing calls it, since no stage captures anybody.</summary>
    public void RequestPrisoner(int invenKey) =>
        Player.Ask(new Tov_NetPrisonHero { data = new() { general_key = invenKey } }, busy: false, quiet: true);
}
