/*
 * Keeps a set of player keys with open invitations and uses it both to draw the search results and
 * to refuse a second invitation. SetPopup fills the set from the server, and FindUser sends the
 * typed name and turns the answer into rows. A row's button leads to SendInvite, which first lets
 * WhyNot check what the client already knows and only then asks the server. A successful
 * invitation adds the key to the set and refreshes the rows.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Searches players by name and invites them to the guild. Reserved: no screen opens it.</summary>
public sealed class Tov_Popup_GuildInvite : Tov_Popup
{
    public InputField inputSearch;
    public Text searchCount;
    public CellList userObjects;

    /// <summary>The keys of the players who have an invitation of the guild that they haven't read yet. Afterwards they can be invited again.</summary>
    [State]
    public HashSet<int> messageUserList = [];

    private static Tov_GuildManager Guild => Tov_UserInfo.Instance.guildManager;

    public override void SetPopup() => RquestSendGuildMessage();

    public void FindUser()
    {
        // An empty search sends no request, so the rows and count of the last search stay.
        inputSearch.EditAnew();
        if (inputSearch.Value.Length > 0)
        {
            this.Ask(new Tov_NetSearchUser { data = new() { nickname = inputSearch.Value } }, show: answer => ShowUsers(answer.UserSearch));
        }
    }

    /// <summary>Asks who still has an unread invitation.</summary>
    private void RquestSendGuildMessage() => this.Ask(
        new Tov_NetGuildInviteMessage { data = new() { guild_key = Guild.guildInfo.guildId } },
        show: answer => messageUserList.UnionWith(answer.Msg.Select(static message => message.user_key)),
        known: new()
        {
            [Tov_NetErrorCode.OUT_OF_GUILD] = Close,
            [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end")),
        });

    private void ShowUsers(Tov_User[] users)
    {
        searchCount.Value = Tov_Language.STR("value_memu_Search_Count", Format.Number(users.Length));
        userObjects.Show(users, (Tov_Popup_GuildInviteListItem row, Tov_User user) =>
        {
            // Each row gets an action bound to its own player, which the row's click handler looks
            // up when it is pressed.
            row.btnAction = () => SendInvite(user);
            row.SetItem(user, messageUserList.Contains(user.user_key));
        });
    }

    /// <summary>The key of the message that says why a player can't be invited, or null.</summary>
    private string? WhyNot(Tov_User user)
    {
        // The order decides which message appears. The player's own guild key also matches the
        // guild, so the test for oneself must come before the one for members.
        if (messageUserList.Contains(user.user_key))
        {
            return "value_Guild_invite_done_message";
        }

        if (user.user_key == Tov_UserInfo.Instance.userKey)
        {
            return "value_Guild_invite_me";
        }

        if (user.guild_key == Guild.guildInfo.guildId)
        {
            return "value_Guild_invite_member";
        }

        // This counts the members as last loaded. The guild may have filled up since, so
        // SendInvite also handles the server's Full answer, with the same text.
        return Guild.members.Length >= Tov_GuildManager.MaxMemberCount ? "value_Guild_max_members" : null;
    }

    private void SendInvite(Tov_User user)
    {
        // An invited player's button changes only its picture and text and still calls this
        // method, so the repeat is stopped here.
        if (WhyNot(user) is { } refusal)
        {
            Popups.Message(Tov_Language.STR(refusal));
            return;
        }

        this.Ask(
            new Tov_NetGuildInvite { data = new() { guild_key = Guild.guildInfo.guildId, invite_key = user.user_key } },
            known: new()
            {
                [Tov_NetErrorCode.OUT_OF_GUILD] = Close,
                [Tov_NetErrorCode.ALREADY_GUILD_MEMBER] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_exist")),
                [GuildErrorCode.Full] = static () => Popups.Message(Tov_Language.STR("value_Guild_max_members")),
            },
            show: _ =>
            {
                // The key must be in the set before the refresh, since the rows take their invited
                // state from it.
                messageUserList.Add(user.user_key);
                userObjects.Refresh();
                Popups.Message(Tov_Language.STR(MessageKey.InvitationSent, Text.Escape(user.nickname)));
            });
    }
}

/// <summary>A player who was found, with the button that invites them.</summary>
public sealed class Tov_Popup_GuildInviteListItem : Component
{
    public Picture userImage;
    public Text userName, guildName, btnText;
    public Button btnInvite;

    [State]
    public Action? btnAction;

    public void SetItem(Tov_User user, bool isInvited)
    {
        userImage.Sprite = HeroPortrait.Small(user.profile_num);
        userName.Value = GuildLook.NameAndLevel(user.nickname, user.lv, Ink.Name);
        // A key below 0, such as -1, means no guild. The row tells only whether there is one, not
        // its name.
        bool hasNoGuild = user.guild_key < 0;
        guildName.Value = Tov_Language.STR(hasNoGuild ? "value_popup_Guild_Invite_GuildName" : "value_popup_Guild_Invite_GuildName1");
        btnInvite.Get<Picture>()!.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", isInvited ? "menuimg_024_07" : "menuimg_024_02");
        btnText.Value = Tov_Language.STR(isInvited ? "value_Guild_invite_done" : "value_Guild_invite");
    }

    /// <summary>
    /// The handler is added once and reads btnAction at each click, so a row that is filled again
    /// calls only its newest action.
    /// </summary>
    protected override void OnCreated() => btnInvite.Click.Add(() => btnAction?.Invoke());
}
