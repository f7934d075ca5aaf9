using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The guild at a glance, with a row for each member.</summary>
public sealed class Tov_GuildHomPage : Tov_GuildPage
{
    public Picture guildFlag, guildEmblem;

    /// <summary>The guild's raid score of the season.</summary>
    public Text guildBattlePoint;

    public Text guildName, guildRank, guildLevel, guildMemberCount, noticeMessage;
    public Countdown endSeasonTime;

    /// <summary>The progress towards the next level.</summary>
    public Picture pointGauge;

    public Text guildPoint;

    /// <summary>The red mark on the manage button, which shows while somebody wants to join.</summary>
    public Node setRedMark;

    public CellList memberItems;
    public Tov_GuildBattleUI contest;

    public override void Open()
    {
        base.Open();
        ShowGuild();

        // The hub may have loaded the guild hours ago. Since then others have raided, which the contest already counts.
        this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, show: _ => ShowGuild(), quiet: true);
        if (Guild.myInfo.IsLeader)
        {
            CheckJoinList();
        }

        contest.Refresh();
    }

    /// <summary>Closes a view of the contest that lies over the page. Without one the menu itself goes back.</summary>
    public override bool Back() => contest.Back();

    public void OnBattleInfo()
    {
        if (Guild.battleManager.LacksMatch)
        {
            bool isNew = Guild.battleManager.battleStatus == ContestStatus.NewGuild;
            Popups.Toast(Tov_Language.STR(isNew ? "value_Guild_battle_new_guild" : "value_Guild_battle_no_data"));
        }
        else
        {
            contest.OnBattleInfo();
        }
    }

    public void OnGuildManage() => guildUI.ChangePage(PageType.Manage, back: false);

    public void OnGuildRanking() => guildUI.ChangePage(PageType.Ranking, back: false);

    public void OnChatPanel() => Tov_MainUI.Instance.ChatPanelUI?.OpenChatPanel(Tov_ChatPanelUI.GuildTab);

    private void ShowGuild()
    {
        SetGuildInfo();
        SetInven();
    }

    private void SetGuildInfo()
    {
        Tov_GuildInfo guild = Guild.guildInfo;
        GuildLook.ShowBanner(guildFlag, guildEmblem, guild);
        guildName.Value = GuildLook.NameAndLevel(guild.guildName, guild.level);
        guildBattlePoint.Value = GuildLook.Score(guild.guildScore);
        guildMemberCount.Value = GuildLook.MemberCount(Guild.members.Length);
        guildRank.Value = Format.Number(guild.ranking);
        guildLevel.Value = Format.Level(guild.level);
        noticeMessage.Value = guild.explain.Length == 0 ? Tov_Language.STR("value_popup_Guild_notice") : Text.Escape(guild.explain);
        ShowProgress(guild);
        ShowSeasonTime(endSeasonTime, Guild.weekEndTime);
        setRedMark.SetActive(Guild.myInfo.IsLeader && Guild.isJoinList);
    }

    private void ShowProgress(Tov_GuildInfo guild)
    {
        int pointsOfLevel = Tov_Data.Instance.GetGuildLevelData(guild.level)?.nextExp ?? 0;
        int pointsBefore = Tov_Data.Instance.GetGuildLevelData(guild.level - 1)?.totalExp ?? 0;
        int reached = Math.Min(pointsOfLevel, guild.guildPoint - pointsBefore);
        pointGauge.Fill = pointsOfLevel > 0 ? (float)reached / pointsOfLevel : 1;
        guildPoint.Value = Format.Fraction(reached, pointsOfLevel);
    }

    /// <summary>Shows the members.</summary>
    private void SetInven() =>
        memberItems.Show(Guild.members, static (Tov_GuildMemberItem row, Tov_GuildMember member) => row.SetMemberItem(member), onTap: OnMemberInfo);

    /// <summary>Asks whether somebody wants to join, which may have changed since the guild was loaded.</summary>
    private void CheckJoinList() => this.Ask(
        new Tov_NetGuildMemberWait(),
        apply: static answer => Guild.isJoinList = answer.standby_list.Length > 0,
        show: _ => setRedMark.SetActive(Guild.isJoinList),
        busy: false,
        quiet: true);

    /// <summary>Shows a member's squad, which is loaded once.</summary>
    private void OnMemberInfo(Tov_GuildMember member)
    {
        void Show() => Popups.Open<Tov_Popup_GuildMemberInfo>(popup => popup.guildMember = member);

        if (member.heroDatas != null)
        {
            Show();
            return;
        }

        this.Ask(
            new Tov_NetGuildMemberIfno { data = new() { target = member.userKey } },
            apply: member.SetSquad,
            show: _ => Show(),
            known: new()
            {
                [Tov_NetErrorCode.NOT_GUILD_MEMBER] = static () => Popups.Toast(Tov_Language.STR("value_Guild_not_guildMember")),
                [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved,
            });
    }
}
