using Stagecraft;

namespace Hollin.TovRPG;

// What leaders do with members and applicants. It is sent at once, and the settings only when the page closes.
public sealed partial class Tov_GuildManagePage
{
    public Text memberCount;
    public CellList listItems;

    /// <summary>The member who was pressed, with the buttons that decide on this member.</summary>
    public Tov_GuildMemberItem chosenMember;

    public Node joinListButton, redMark;

    /// <summary>The member whom the player has pressed, or 0.</summary>
    private int pressedKey;

    /// <summary>Shows who wants to join.</summary>
    public void OnJoinList() => this.Ask(new Tov_NetGuildMemberWait(), show: ShowApplicants, quiet: true);

    private void ShowApplicants(Tov_NetGuildMemberWait.ResultInfo answer) => Popups.Open<Tov_Popup_GuildJoinList>(popup =>
    {
        popup.members = [.. answer.standby_list.Select(static row =>
            new Tov_GuildMember { userKey = row.user_key, nickName = row.name, level = row.lv - 1, guildGrade = GuildGrade.Member })];
        popup.closed = () => LeaveApplicants(popup);
        popup.members.ForEach(popup.FindFace);
    });

    private void LeaveApplicants(Tov_Popup_GuildJoinList popup)
    {
        // The player has seen the applicants, so the red mark goes. If some of them still wait, the home page shows it again when it opens.
        Guild.isJoinList = false;
        redMark.SetActive(false);
        if (popup.updateMember)
        {
            RequestMemberList();
        }
    }

    private void SetMemeberList()
    {
        memberCount.Value = GuildLook.MemberCount(Guild.members.Length);
        listItems.Show(Guild.members, static (Tov_GuildMemberItem row, Tov_GuildMember member) => row.SetMemberItem(member), onTap: member =>
        {
            pressedKey = member.userKey;
            Choose(member);
        });
        chosenMember.okAction = AppointUser;
        chosenMember.cancelAction = KickoutUser;
        chosenMember.masterAction = MasterMove;

        // The buttons are for the member who was pressed. Before any press they are for the first one on whom the player may decide.
        Tov_GuildMember? pressed = Array.Find(Guild.members, member => member.userKey == pressedKey);
        Tov_GuildMember? firstBelow = Array.Find(Guild.members, static member => member.guildGrade > Guild.myInfo.guildGrade);
        Choose(pressed ?? firstBelow ?? Guild.myInfo);
    }

    private void Choose(Tov_GuildMember member)
    {
        chosenMember.SetMemberItem(member);
        listItems.Select(Array.IndexOf(Guild.members, member));
    }

    private void RequestMemberList() => this.Ask(
        new Tov_NetGuildMemberList(),
        apply: static answer => Guild.SetMembers(answer.member_list),
        show: _ => SetMemeberList(),
        quiet: true);

    private void KickoutUser(Tov_GuildMember member)
    {
        string question = Tov_Language.STR("value_Guild_member_kickout", Text.Escape(member.nickName));
        var loss = new Loss(question, new LostThing(HeroPortrait.Small(member.profile)));
        Popups.Lose(title: "Text_guild_kick", verb: "Text_guild_kick", keep: "Text_keep_them", loss, ok: () => RequestKick(member));
    }

    /// <summary>Sends a member away. After an unexpected failure the list is loaded again, since the member may have another grade by now.</summary>
    private void RequestKick(Tov_GuildMember member) => this.Ask(
        new Tov_NetGuildKick { data = new() { target_user_key = member.userKey } },
        known: Refusals(),
        failed: Refusals().IfNotListed(RequestMemberList),
        show: _ =>
        {
            Popups.Toast(Tov_Language.STR("value_chat_guild_511", Text.Escape(member.nickName)));
            RequestMemberList();
        });

    private void MasterMove(Tov_GuildMember member) => Confirm("value_Guild_master_move", "Text_guild_hand_over", member, () =>
    {
        // Only a master may change the settings, so they are sent before the guild is handed over.
        Save();
        RequestGrade(member, GuildGrade.Master, "value_popup_Guild_master_delegate");
    });

    /// <summary>Makes a member the deputy, or the deputy a member again.</summary>
    private void AppointUser(Tov_GuildMember member)
    {
        if (member.IsSubMaster)
        {
            Confirm("value_Guild_member_dismiss", "Text_guild_dismiss", member, () =>
                RequestGrade(member, GuildGrade.Member, "value_chat_guild_512_2"));
        }
        else if (Guild.SubMasterCount > 0)
        {
            // A guild has one deputy at most.
            Popups.Message(Tov_Language.STR("value_Guild_max_submaster"));
        }
        else
        {
            Confirm("value_Guild_member_Appoint", "Text_guild_appoint", member, () =>
                RequestGrade(member, GuildGrade.Deputy, "value_chat_guild_512_1"));
        }
    }

    private static void Confirm(string question, string verb, Tov_GuildMember member, Action ok) =>
        Popups.Confirm(Tov_Language.STR(question, Text.Escape(member.nickName)), verb, ok);

    private void RequestGrade(Tov_GuildMember member, int grade, string toast) => this.Ask(
        new Tov_NetGuildMemberGrade { data = new() { target_user_key = member.userKey, grade = grade } },
        known: Refusals(),
        apply: answer =>
        {
            member.guildGrade = answer.grade;
            if (member.IsMaster)
            {
                Guild.myInfo.guildGrade = GuildGrade.Member;
            }
        },
        show: _ =>
        {
            listItems.Refresh();
            chosenMember.SetMemberItem(member);
            ShowSettings();
            Popups.Toast(Tov_Language.STR(toast, Text.Escape(member.nickName)));
        });
}
