using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The guilds by their raid score of the season, a page at a time, with the player's own below.</summary>
public sealed class Tov_GuildRankingPage : Tov_GuildPage
{
    public DropDown pageDrop;
    public CellList listItems;
    public Countdown endSeasonTime;
    public Tov_GuildRankingItem myItem;

    /// <summary>The page of the ranking, counted from 1.</summary>
    [State]
    public int curPage;

    public override void Open()
    {
        base.Open();
        curPage = 1;
        pageDrop.Value = 0;
        ShowSeasonTime();
        RequestRank();
    }

    public void OnChangePage()
    {
        if (curPage != pageDrop.Value + 1)
        {
            curPage = pageDrop.Value + 1;
            RequestRank();
        }
    }

    public void OnRaidPage() => guildUI.ChangePage(PageType.Raid, back: false);

    public void OnRaidRank() => Tov_Popup_GuildRaidRanking.LookUp(this);

    private void ShowSeasonTime() => ShowSeasonTime(endSeasonTime, Guild.weekEndTime);

    private void RequestRank()
    {
        listItems.Clear();
        myItem.Node.SetActive(false);

        // Scores grow all the time, so the own row must be as fresh as the list. This answer comes before the list's. A new season may have begun, too, while the
        // player was in the shop.
        this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, show: _ => ShowSeasonTime(), quiet: true);
        this.Ask(
            new Tov_NetGuildRanking { data = new() { page = curPage } },
            show: SetGuildList,
            failed: static _ => Popups.Toast(Tov_Language.STR("Text_ranking_failed")),
            quiet: true);
    }

    private void SetGuildList(Tov_NetGuildRanking.ResultInfo answer)
    {
        // The player may have gone on to another page.
        if (answer.page != curPage)
        {
            return;
        }

        listItems.Show(
            answer.rank_list.Select(Tov_GuildInfo.From),
            static (Tov_GuildRankingItem row, Tov_GuildInfo guild) => row.SetGuildRankingItem(guild),
            SelectViewGuild);
        listItems.ScrollTo(0);
        myItem.Node.SetActive(listItems.Count > 0);
        myItem.SetGuildRankingItem(Guild.guildInfo);
    }

    private void SelectViewGuild(Tov_GuildInfo guild) => Tov_Popup_GuildInfo.LookUp(this, guild.guildId);
}
