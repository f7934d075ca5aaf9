using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lists the players who want to join, so that a leader can accept or refuse each.</summary>
public sealed class Tov_Popup_GuildJoinList : Tov_Popup
{
    public Text count;
    public CellList memberItems;

    [State]
    public List<Tov_GuildMember> members = [];

    /// <summary>Whether somebody was accepted. The opener's list of members is out of date then.</summary>
    [State]
    public bool updateMember;

    public override void SetPopup()
    {
        count.Value = members.Count > 0 ? Tov_Language.STR("value_popup_Guild_join_count", Format.Number(members.Count)) : "";
        memberItems.Show(members, (Tov_GuildMemberItem row, Tov_GuildMember applicant) =>
        {
            row.okAction = MemberAccept;
            row.cancelAction = MemberReject;
            row.SetMemberItem(applicant);
        });
    }

    /// <summary>Finds an applicant's portrait by a search for the name, since the server's list has none. The popup's opener calls it.</summary>
    public void FindFace(Tov_GuildMember applicant) => this.Ask(
        new Tov_NetSearchUser { data = new() { nickname = applicant.nickName } },
        show: answer =>
        {
            int? portrait = Array.Find(answer.UserSearch, user => user.user_key == applicant.userKey)?.profile_num;
            applicant.profile = portrait ?? applicant.profile;
            memberItems.Refresh();
        },
        busy: false,
        quiet: true);

    private void MemberAccept(Tov_GuildMember applicant) => this.Ask(
        new Tov_NetGuildAccept { data = new() { target_user_key = applicant.userKey } },
        show: _ =>
        {
            updateMember = true;
            Tov_SoundManager.Play(SoundId.Stamp);
            Remove(applicant, "value_popup_Guild_join_accept");
        },
        known: new()
        {
            [Tov_NetErrorCode.ALREADY_GUILD_MEMBER] = () => Remove(applicant, "value_popup_Guild_exist"),
            [GuildErrorCode.Full] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_no_room")),
        });

    /// <summary>Refuses an applicant. If the request fails, no message is needed, because the applicant stays in the list.</summary>
    private void MemberReject(Tov_GuildMember applicant) => this.Ask(
        new Tov_NetGuildReject { data = new() { target_user_key = applicant.userKey } },
        show: _ => Remove(applicant, "value_popup_Guild_join_reject"),
        quiet: true);

    private void Remove(Tov_GuildMember applicant, string toast)
    {
        members.Remove(applicant);
        Popups.Toast(Tov_Language.STR(toast));
        SetPopup();
    }
}
