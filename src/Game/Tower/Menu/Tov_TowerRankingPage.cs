using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The ranking of the chosen tower by the highest cleared floor, with the player's own place beside it.</summary>
public sealed class Tov_TowerRankingPage : Tov_TowerPage
{
    public Text loadNotice, modeText;
    public Node leftPanel, rightPanel;
    public CellList rankingInfoList;
    public Tov_TowerRankingInfo myRanking;

    /// <summary>The text that takes the place of the player's row until a floor is cleared.</summary>
    public Node unranked;

    [State]
    public bool bDataLoading;

    public override void Open()
    {
        base.Open();
        ShowNotice(Tov_Language.STR("value_load_data"));
        ShowTitle();
        LoadRankingData();
    }

    public void LoadRankingData()
    {
        bDataLoading = true;

        this.Ask(new Tov_NetTopRanking { data = new() { type = Towers.Element } }, show: ResultRanking, failed: _ =>
        {
            // The page can be left again. It says that the ranking is missing, for when the player has closed the error message.
            bDataLoading = false;
            ShowNotice(Tov_Language.STR("Text_ranking_failed"));
        });
    }

    public void ResultRanking(Tov_NetTopRanking.ResultInfo answer)
    {
        bDataLoading = false;
        ShowNotice(answer.rank_list is { Length: > 0 } ? null : Tov_Language.STR("value_empty_data"));
        SetRanking(answer);
    }

    public void SetRanking(Tov_NetTopRanking.ResultInfo answer)
    {
        IEnumerable<Tov_TopRankUser> rows =
            from row in answer.rank_list ?? []
            select new Tov_TopRankUser
            {
                userKey = row.user_key,
                name = row.nickname,
                floor = row.floor_tid,
                rank = row.rank,
                guildName = row.guild_name,
                clearTime = row.clear_date,
            };
        rankingInfoList.Show(rows, static (Tov_TowerRankingInfo cell, Tov_TopRankUser user) => cell.SetInfo(user, own: false));
        rankingInfoList.ScrollTo(0);

        Tov_UserInfo player = Tov_UserInfo.Instance;
        var mine = new Tov_TopRankUser
        {
            userKey = player.userKey,
            name = player.nickName,
            floor = answer.my_floor_tid,
            rank = answer.my_rank,
            clearTime = answer.my_time,
        };
        myRanking.SetInfo(mine, own: true);
        myRanking.Node.SetActive(answer.my_floor_tid > 0);
        unranked.SetActive(answer.my_floor_tid <= 0);
    }

    /// <summary>Keeps the page open while it waits for the ranking.</summary>
    public override bool Back() => bDataLoading;

    public override void Close()
    {
        base.Close();
        bDataLoading = false;
    }

    /// <summary>Names the tower, with a remark in a paler colour.</summary>
    private void ShowTitle()
    {
        string title = Towers.TowerName + Tov_Language.STR("value_Tower_mode_str_1");
        string remark = Tov_Language.STR("value_Tower_mode_str_2");
        modeText.Value = $"{title} <color=#dddddd>{remark}</color>";
    }

    /// <summary>Shows a notice in place of the panels, or the panels if there is none.</summary>
    private void ShowNotice(string? notice)
    {
        loadNotice.Value = notice ?? "";
        leftPanel.SetActive(notice == null);
        rightPanel.SetActive(notice == null);
    }
}
