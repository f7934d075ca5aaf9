using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The contest on the guild's home page: a summary of the own match, and the three views that open over the page.</summary>
public sealed class Tov_GuildBattleUI : Component
{
    /// <summary>The summary. It shows only while there is a match.</summary>
    public Tov_GuildBattleRankItem vsGauge;

    public Text battleStatus;
    public Tov_GuildBattleInfo battleInfo;
    public Tov_GuildBattlePresentUI battlePresent;
    public Tov_GuildBattleResultUI resultPanel;

    /// <summary>Whether the view of the present state has opened. It does so once in a visit of the lobby.</summary>
    [State]
    public bool bPresent;

    private static Tov_GuildManager Guild => Tov_UserInfo.Instance.guildManager;

    private static Tov_GuildBattleManager Contest => Guild.battleManager;

    /// <summary>Loads the contest, and then shows how it stands or how it has ended.</summary>
    public void Refresh()
    {
        CloseViews();
        vsGauge.Node.SetActive(false);
        battleStatus.Value = "";
        RequestBattleInfo(SetBattleInfo);
    }

    /// <summary>Closes the view that is open, as the back key does. Returns false if there is none.</summary>
    public bool Back()
    {
        if (resultPanel.Node.ActiveSelf)
        {
            // The next contest runs already, but the page still has the match that has ended.
            Refresh();
            return true;
        }

        return CloseViews();
    }

    /// <summary>
    /// Opens the contest in full. It is loaded first if none is known yet, or if the known one ended before today. None ends while the page is open, because
    /// the page closes with the season.
    /// </summary>
    public void OnBattleInfo()
    {
        if (Contest.endTime < Stage.Clock.Now.Date)
        {
            RequestBattleInfo(ShowInfo);
        }
        else
        {
            ShowInfo();
        }
    }

    public void OnCloseBattleInfo() => battleInfo.Node.SetActive(false);

    public void OnCloseBattlePresent() => battlePresent.Node.SetActive(false);

    /// <summary>Shows the result of the last contest. The server tells it only once; its rewards are in the mailbox already.</summary>
    public void ShowBattleResult() => this.Ask(
        new Tov_NetGuildBattleReward { data = new() { competition_key = Contest.battlekey } },
        show: ResultBattleReward,
        quiet: true);

    /// <summary>Returns whether a view was open.</summary>
    private bool CloseViews()
    {
        Node[] open = Array.FindAll([battleInfo.Node, battlePresent.Node, resultPanel.Node], static view => view.ActiveSelf);
        Array.ForEach(open, static view => view.SetActive(false));
        return open.Length > 0;
    }

    private void RequestBattleInfo(Action then) => this.Ask(
        new Tov_NetGuildBattleInfo { data = new() { guild_key = Guild.guildInfo.guildId } },
        apply: Contest.SetInfo,
        known: new() { [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved },
        show: _ =>
        {
            // The answer brings the matches of the first battlefield.
            battleInfo.curbattleFieldSelect = 1;
            then();
        });

    /// <summary>Opens the contest in full, if there is a match.</summary>
    private void ShowInfo()
    {
        if (!Contest.LacksMatch)
        {
            battleInfo.SetInfo();
        }
    }

    /// <summary>Shows the summary, and opens the view of how the match stands or has ended.</summary>
    private void SetBattleInfo()
    {
        vsGauge.Node.SetActive(Contest.battleStatus is ContestStatus.Running or ContestStatus.Over);
        vsGauge.SetInfo(Contest.battleInfo);
        battleStatus.Value = Tov_GuildBattleInfo.Status;
        if (Contest.battleStatus == ContestStatus.Over)
        {
            ShowBattleResult();
        }
        else if (Contest.battleStatus == ContestStatus.Running)
        {
            ShowBattlePresent();
        }
    }

    private void ShowBattlePresent()
    {
        if (!bPresent && Node.IsActive)
        {
            StartRoutine(ShowAfterPopups());
        }

        // Waits until the player has closed any popup, such as the welcome for a new member.
        IEnumerator<Wait> ShowAfterPopups()
        {
            while (Tov_MessageManager.Instance.IsPopupOpen)
            {
                yield return Wait.Frame;
            }

            bPresent = true;
            battlePresent.SetInfo(Contest.battleInfo, Contest.endTime);
        }
    }

    private void ResultBattleReward(Tov_NetGuildBattleReward.ResultInfo answer) => resultPanel.SetInfo(Tov_GuildBattleRewardInfo.From(answer));
}
