using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The guild hub, which lies over the world's map: the daily coins, and the doors to the guild's hall, shop, raid and war.</summary>
public sealed partial class Tov_GuildWorld : Component
{
    public Picture guildFlag, guildEmblem;
    public Text guildName, memberCount, shopLevel;

    /// <summary>The player's guild coins. The purse follows their number by itself.</summary>
    public Purse guildCoinNum;

    /// <summary>The number of guild coins that wait today.</summary>
    public Text guildReward;

    /// <summary>Moves the reward. Its flag "new" is set while the reward waits, "get" after it was collected.</summary>
    public Animator rewardAnim;

    public ButtonLook rewardButton;

    /// <summary>The covers that show while the player has no guild.</summary>
    public Node[] menuDisable = [];

    /// <summary>Explains guilds at the first visit.</summary>
    public Node contentsUnlock;

    /// <summary>The red mark on the raid's door, which shows while the player has a ticket, and the number of tickets in words.</summary>
    public Node raidTicket;
    public Text raidTicketCount;

    /// <summary>Whether the day's coins can be collected.</summary>
    [State]
    public bool isReward;

    [State]
    public Tov_MainUI mainUI;

    /// <summary>The world map's sign that the raid is between two seasons.</summary>
    [State]
    public Node raidAdjust;

    public bool IsRaidClosed => raidAdjust.ActiveSelf;

    private readonly Renewal renewal = new();

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GuildManager Guild => Player.guildManager;

    /// <summary>Prepares the hub whenever it is opened.</summary>
    public void SetInfo(Tov_MainUI main, Node raidClosed)
    {
        mainUI = main;
        raidAdjust = raidClosed;

        // From now on the lobby asks for news from guilds.
        Stage.Preferences.Set(PreferenceKey.GuildHubSeen, 1);
        contentsUnlock.SetActive(false);
        ShowGuild();
        Load();
    }

    public void RequestGuildInfo() => this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, show: ResultGuildInfo);

    public void CloseContentsUnlock() => contentsUnlock.SetActive(false);

    public void OnBtnReward()
    {
        if (Guild.isGuild && isReward)
        {
            RequestDailyReward();
        }
        else
        {
            Popups.Toast(Tov_Language.STR(Guild.isGuild ? "value_Guild_get_reward_already" : "value_Guild_cant_get_reward"));
        }
    }

    public void OnBtnGuildHome()
    {
        if (Tov_GameManager.Instance.CheckOnline())
        {
            mainUI.ChangeMenu(Tov_MenuType.Guild, (int)(Guild.isGuild ? Tov_GuildPage.PageType.Home : Tov_GuildPage.PageType.Join));
        }
    }

    public void OnBtnGuildShop()
    {
        if (TryEnter())
        {
            mainUI.ChangeMenu(Tov_MenuType.GuildShop);
        }
    }

    public void OnBtnGuildRaid()
    {
        if (!TryEnter())
        {
            return;
        }

        if (IsRaidClosed)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.SeasonIsBeingSetUp));
        }
        else
        {
            mainUI.ChangeMenu(Tov_MenuType.Guild, (int)Tov_GuildPage.PageType.Raid);
        }
    }

    /// <summary>Asks the server again at midnight, which brings new coins and tickets, and ends the season on Sundays.</summary>
    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            Load();
        }
    }

    private void Load()
    {
        renewal.Restart();

        // The map asks for the tickets too, but the player may be quicker than its answer, or have joined since.
        this.Ask(new Tov_NetTicketTotal(), apply: static tickets => Player.raidManager.battleCount = tickets.raid, quiet: true);
        RequestGuildInfo();
    }

    /// <summary>Whether a door for members opens. If it doesn't, the player is told why.</summary>
    private bool TryEnter()
    {
        if (!Tov_GameManager.Instance.CheckOnline())
        {
            return false;
        }

        if (!Guild.isGuild)
        {
            Popups.Toast(Tov_Language.STR("value_Guild_not_use"));
        }

        return Guild.isGuild;
    }

    private void ResultGuildInfo(Tov_NetGuildInfo.ResultInfo answer)
    {
        ShowGuild();
        ShowReward(answer.attend_reward);
        if (Guild.isGuild)
        {
            SeasonEndEffect(Guild.isSeasonReward ? answer.raid_season_reward : null);
            SetWarInfo();
            RenewWarHints();
            if (War.isWarEndReward)
            {
                RequestWarReward();
            }

            // Only the shop's answer tells how many coins the player has. The client may have missed the answer that brought the day's coins.
            this.Ask(new Tov_NetGuildShopInfo(), apply: Guild.SetShop, busy: false, quiet: true);
        }

        // This call also records the visit.
        bool isFirstVisit = Tov_TutorialManager.Instance.IntroduceMode(TutorialType.Guild_End);
        if (isFirstVisit)
        {
            contentsUnlock.SetActive(true);
        }
    }

    private void ShowGuild()
    {
        Tov_GuildInfo guild = Guild.guildInfo;
        bool isMember = Guild.isGuild;
        Array.ForEach(menuDisable, cover => cover.SetActive(!isMember));
        guildFlag.Node.SetActive(isMember);
        GuildLook.ShowBanner(guildFlag, guildEmblem, guild);
        guildName.Value = isMember ? Text.Escape(guild.guildName) : Tov_Language.STR("value_Guild_none");
        memberCount.Value = isMember
            ? Tov_Language.STR("value_Guild_members", GuildLook.MemberCount(guild.memberCount))
            : Tov_Language.STR("value_Guild_find");
        shopLevel.Value = isMember ? Tov_Language.STR("value_Guild_level", Format.Number(guild.level)) : "";
        int tickets = Player.raidManager.battleCount;
        RedMark.Show(raidTicket, isMember ? tickets : 0);
        raidTicketCount.Value = isMember ? Tov_Language.STR("value_Guild_tickets", Format.Number(tickets)) : "";
        if (!isMember)
        {
            HideWarInfo();
        }
    }

    private void ShowReward(int coins)
    {
        isReward = coins > 0;
        guildReward.Value = isReward ? Format.Gain(coins) : "";
        rewardButton.Show(ready: isReward);
        rewardAnim.SetFlag("new", isReward);
        rewardAnim.SetFlag("get", Guild.isGuild && !isReward);
    }

    /// <summary>Collects the day's coins. If that fails, the server may have paid them all the same, so the hub looks whether they still wait.</summary>
    private void RequestDailyReward() => this.Ask(
        new Tov_NetGuildRewardDaily(),
        apply: static answer => Guild.guildCoin = answer.now_money,
        show: ResultDailyReward,
        failed: _ => LoadQuietly(),
        quiet: true);

    private void ResultDailyReward(Tov_NetGuildRewardDaily.ResultInfo answer)
    {
        Flourish.ToPurse(rewardAnim.Node, Tov_Property.GuildPoint, answer.add_money, SoundId.GuildGift);
        ShowReward(coins: 0);

        // The guild gets points for the coins, and may have reached a new level with them.
        LoadQuietly();
    }

    /// <summary>
    /// Loads the guild while the player goes on. The answer shows everything, since the hub's own question at midnight would be dropped as a repetition while this
    /// one is on its way.
    /// </summary>
    private void LoadQuietly() =>
        this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, show: ResultGuildInfo, busy: false, quiet: true);

    /// <summary>
    /// Shows how the last raid season has ended. A player who is no longer in the hub, as on the way back from a raid, sees it at the next visit.
    /// </summary>
    /// <param name="reward">The end of the season, or null if the player has seen it already.</param>
    private void SeasonEndEffect(Tov_NetGuildInfo.SeasonReward? reward)
    {
        if (reward == null || !Node.IsActive)
        {
            return;
        }

        int points = reward.score / Tov_RaidManager.ScorePerPoint;
        int gems = reward.cnt1;
        Node? effect = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "GuildSeasonEnd_Effect", Node.Parent);
        effect?.Get<Tov_GuildSeasonEnd_Effect>()?.SetEffect(reward.rank, points, gems, reward.old_season_idx);
    }
}
