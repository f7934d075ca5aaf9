using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The page on which a master changes the guild's settings, leaders decide on members, and everybody can leave. Changed settings are sent when the
/// page closes.
/// </summary>
public sealed partial class Tov_GuildManagePage : Tov_GuildPage
{
    public Picture guildFlag, guildEmblem;

    /// <summary>The same pictures on the buttons that change them.</summary>
    public Picture flagChage, emblemChange;

    public Node flagButton, emblemButton;

    /// <summary>The guild's name. It takes the place of these two buttons for members who aren't the master.</summary>
    public Text guildName;

    public InputField notice;
    public TabGroup btnJoinType;

    /// <summary>The notice and the way to join as plain words, for members who can't change them.</summary>
    public Text noticeWords, joinWords;

    /// <summary>The banner and the <see cref="GuildJoining"/> as the master has changed them so far.</summary>
    [State]
    public int flagNum, emblemNum, joinType;

    /// <summary>The guild's notice as the master has changed it so far.</summary>
    [State]
    public string explain = "";

    private bool HasNewSettings
    {
        get
        {
            Tov_GuildInfo guild = Guild.guildInfo;
            return flagNum != guild.flag || emblemNum != guild.emblem || joinType != guild.joinType;
        }
    }

    private bool HasNewNotice => explain != Guild.guildInfo.explain;

    public override void Open()
    {
        base.Open();
        SetGuildInfo();
        SetMemeberList();
    }

    public override void Close()
    {
        Save();
        base.Close();
    }

    public void SelectFlag() => Tov_Popup_Guild_IconSelect.Pick(Tov_Popup_Guild_IconSelect.Flags, flagNum, number =>
    {
        flagNum = number;
        ShowSettings();
    });

    public void SelectEmblem() => Tov_Popup_Guild_IconSelect.Pick(Tov_Popup_Guild_IconSelect.Emblems, emblemNum, number =>
    {
        emblemNum = number;
        ShowSettings();
    });

    public void SelectJoinType(int type)
    {
        joinType = type;
        ShowSettings();
    }

    public void EnterNotice() => explain = notice.Value.Trim();

    /// <summary>Asks whether to leave the guild. A master who is alone deletes it by leaving, and any other must hand it over first.</summary>
    public void OnWithdraw()
    {
        if (Guild.myInfo.IsMaster && Guild.members.Length > 1)
        {
            Popups.Message(Tov_Language.STR("value_Guild_guild_master_withdraw"));
            return;
        }

        string question = Tov_Language.STR(
            Guild.myInfo.IsMaster ? "value_Guild_remove_confirm" : "value_Guild_withdraw_confirm", Text.Escape(Guild.guildInfo.guildName));
        if (Player.guildWarManager.warState == Tov_GuildWarManager.WarState.war)
        {
            question += "\n" + Tov_Language.STR("value_Guild_leave_war");
        }

        var loss = new Loss(
            question,
            new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/guild")));
        Popups.Lose(title: "Text_guild_leave", verb: "Text_leave", keep: "Text_stay", loss, ok: Withdraw);
    }

    private void SetGuildInfo()
    {
        Tov_GuildInfo guild = Guild.guildInfo;
        flagNum = guild.flag;
        emblemNum = guild.emblem;
        joinType = guild.joinType;
        explain = guild.explain;
        notice.Value = explain;
        ShowSettings();
    }

    private void ShowSettings()
    {
        bool isMaster = Guild.myInfo.IsMaster;
        GuildLook.ShowBanner(guildFlag, guildEmblem, flagNum, emblemNum);
        GuildLook.ShowBanner(flagChage, emblemChange, flagNum, emblemNum);
        guildName.Value = GuildLook.NameAndLevel(Guild.guildInfo.guildName, Guild.guildInfo.level);
        guildName.Node.Parent!.SetActive(!isMaster);
        flagButton.SetActive(isMaster);
        emblemButton.SetActive(isMaster);
        notice.Node.SetActive(isMaster);
        noticeWords.Node.SetActive(!isMaster);
        noticeWords.Value = explain.Length == 0 ? Tov_Language.STR("value_popup_Guild_notice") : Text.Escape(explain);
        btnJoinType.Select(joinType);
        btnJoinType.Node.SetActive(isMaster);
        joinWords.Node.SetActive(!isMaster);
        joinWords.Value = Tov_Language.STR_UI(joinType == GuildJoining.ByRequest ? "Text_guild_by_request" : "Text_guild_open");
        joinListButton.SetActive(Guild.myInfo.IsLeader);
        redMark.SetActive(Guild.isJoinList);
    }

    /// <summary>
    /// Sends what the master has changed. Each answer changes only its own part of the guild's record, and the next page waits for all of them.
    /// </summary>
    private void Save()
    {
        if (!Guild.isGuild || !Guild.myInfo.IsMaster)
        {
            return;
        }

        // Takes over a notice that is still being typed.
        notice.FinishEdit();
        int openRequests = 0;
        Tov_GuildInfo guild = Guild.guildInfo;

        // The guild's record gets what was sent, since the page may have other values by the time of the answers.
        if (HasNewSettings)
        {
            int flag = flagNum, emblem = emblemNum, joining = joinType;
            Send(new Tov_NetGuildEdit { data = new() { flag = flag, mark = emblem, open = joining } }, saved: () =>
            {
                guild.flag = flag;
                guild.emblem = emblem;
                guild.joinType = joining;
            });
        }

        if (HasNewNotice)
        {
            string words = explain;
            Send(new Tov_NetGuildNotice { data = new() { msg = words } }, saved: () => guild.explain = words);
        }

        void Send<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, Action saved)
            where TBody : class, new()
            where TAnswer : class, new()
        {
            openRequests++;
            closeWait = true;
            Dictionary<int, Action> known = Tov_GameManager.TellsNotStored;
            this.Ask(request, apply: _ => saved(), show: _ => CountAnswer(), known: known, quiet: true, failed: code =>
            {
                CountAnswer();
                known.IfNotListed(static () => Popups.Toast(Tov_Language.STR("Text_guild_save_failed")))(code);
            });
        }

        void CountAnswer()
        {
            openRequests--;
            closeWait = openRequests > 0;
        }
    }

    private void Withdraw()
    {
        Dictionary<int, Action> known = Refusals();
        known[Tov_NetErrorCode.DO_NOT_WITHDRAW_GUILD] = () =>
        {
            Popups.Message(Tov_Language.STR("value_Guild_do_not_withdraw"));
            RequestMemberList();
        };
        known[Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer;
        this.Ask(
            new Tov_NetGuildWithdraw(),
            apply: static _ => Guild.Leave(),
            show: _ => guildUI.Leave(),
            known: known,
            failed: known.IfNotListed(static () => Popups.Toast(Tov_Language.STR("Text_guild_leave_failed"))),
            quiet: true);
    }

    /// <summary>
    /// What the page does when a request about members fails in a way that it knows. The game's own server never refuses one because of a season's end.
    /// </summary>
    private Dictionary<int, Action> Refusals() => new(Tov_GameManager.TellsNotStored)
    {
        [Tov_NetErrorCode.PVP_SEASON_END] = TellSeasonEnd,
        [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved,
        [Tov_NetErrorCode.NOT_GUILD_MEMBER] = () =>
        {
            Popups.Toast(Tov_Language.STR("value_Guild_not_guildMember"));
            RequestMemberList();
        },
    };
}
