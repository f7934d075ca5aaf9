using Stagecraft;

namespace Hollin.TovRPG;

// Invitations and news from guilds.
public sealed partial class Tov_LobbyUI
{
    /// <summary>Tells the last news that have come.</summary>
    private Routine? guildNews;

    /// <summary>Asks for news from guilds. There are none for somebody who has never been to the guild hub.</summary>
    private void CheckGuildInvite()
    {
        if (Player.guildManager.isGuild || Stage.Preferences.GetInt(PreferenceKey.GuildHubSeen) == 1)
        {
            // Without a guild's key in it, the request asks for the player's own news.
            this.Ask(new Tov_NetGuildInviteMessage { data = null }, show: ResultGuildInvite, busy: false, quiet: true);
        }
    }

    private void ResultGuildInvite(Tov_NetGuildInviteMessage.ResultInfo answer)
    {
        // News that come after the player has left the lobby wait for the next visit. Those of an earlier visit may still wait for their moment.
        if (answer.Msg.Length > 0 && Node.ActiveSelf && guildNews is not { IsDone: false })
        {
            guildNews = Tov_MainUI.Instance.StartRoutine(TellGuildNews(answer.Msg));
        }
    }

    /// <summary>
    /// Tells the news. If there is an invitation among them, they wait until its popup covers nothing that the player has opened and none of the day's popups.
    /// Only then the server learns that they have been read, so whoever leaves before that gets them again.
    /// </summary>
    private IEnumerator<Wait> TellGuildNews(Tov_NetGuildInviteMessage.GuildMessageData[] news)
    {
        // Of several invitations only the first one opens the popup.
        Tov_NetGuildInviteMessage.GuildMessageData? invitation =
            Array.Find(news, static message => message.msg_type == (int)GuildMessage.Invitation);
        if (invitation != null)
        {
            yield return Wait.Until(static () => Tov_MainUI.Instance.IsIdleInLobby);
        }

        Array.ForEach(news, ShowGuildNews);

        // The player may have joined a guild meanwhile.
        if (invitation != null && !Player.guildManager.isGuild)
        {
            ShowInvitation(invitation);
        }

        // The request names the guild of one of the news.
        int guild = (invitation ?? news[^1]).guild_key;
        this.Ask(new Tov_NetGuildInviteGetMessage { data = new() { guild_key = guild } }, busy: false, quiet: true);

        // The news tell of changes to the player's guild that the client doesn't know yet.
        this.Ask(new Tov_NetGuildInfo(), apply: Tov_GuildUI.TakeGuildInfo, busy: false, quiet: true);
    }

    private void ShowInvitation(Tov_NetGuildInviteMessage.GuildMessageData invitation)
    {
        // The popup comes up by itself, so no press counts for a moment.
        Stage.Input.TakeBySurprise();
        Popups.Open<Tov_Popup_InviteMessage>(popup =>
        {
            popup.guildName = invitation.guild_name;
            popup.guildLevel = invitation.guild_lv;
            popup.actionOk = () => GotoGuildJoin(invitation.guild_key);
        });
    }

    /// <summary>Tells a piece of news, and brings the client's copy of the guild up to date.</summary>
    private void ShowGuildNews(Tov_NetGuildInviteMessage.GuildMessageData message)
    {
        var news = (GuildMessage)message.msg_type;
        string? key = news switch
        {
            GuildMessage.Joined => "value_popup_Guild_joint",
            GuildMessage.Left => "value_popup_Guild_withdraw",
            GuildMessage.Removed => "value_popup_Guild_kickout",
            GuildMessage.Master => "value_popup_Guild_master",
            GuildMessage.Appointed => "value_popup_Guild_appoint",
            GuildMessage.Dismissed => "value_popup_Guild_dismiss",
            GuildMessage.Built => "value_popup_Guild_building_complete",
            GuildMessage.Buff => "value_popup_Guild_buybuff",
            GuildMessage.PrisonerReleased => "value_menu_prisoner_release",
            _ => null,
        };
        if (key != null)
        {
            Popups.Toast(Tov_Language.STR(key));
        }

        if (news == GuildMessage.Removed)
        {
            Player.guildManager.Leave();
        }
        else if (news == GuildMessage.Buff)
        {
            this.Ask(new Tov_NetGuildShopInfo(), apply: Player.guildManager.SetShop, busy: false, quiet: true);
        }
    }

    /// <summary>Joins the guild of an invitation, unless the player is in a guild by now.</summary>
    private void GotoGuildJoin(int guildKey)
    {
        if (Player.guildManager.isGuild)
        {
            Popups.Message(Tov_Language.STR("value_popup_Guild_exist"));
            return;
        }

        string howToUnlock = Tov_Language.STR(MessageKey.ClearStageToUnlock, Format.Number(UnlockStage.Guild));
        Dictionary<int, Action> refusals = new(Tov_GuildJoinPage.JoinRefusals)
        {
            [Tov_NetErrorCode.NOT_ENOUGH_LEVEL] = () => Popups.Message(howToUnlock),
        };
        this.Ask(new Tov_NetGuildJoin { data = new() { guild_key = guildKey } }, known: refusals, show: _ => LoadNewGuild());
    }

    /// <summary>Loads the guild that the player has just joined, and welcomes the player there.</summary>
    private void LoadNewGuild() => this.Ask(
        new Tov_NetGuildInfo(),
        apply: Tov_GuildUI.TakeGuildInfo,
        show: static _ => Tov_Popup_GuildJoin.Announce(Tov_Popup_GuildJoin.Joined, Player.guildManager.guildInfo));
}
