using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A member or an applicant in a list. Template <c>menuui/guild-member</c> has what all such rows share. Each list puts this component beside it, with the
/// numbers or buttons that it needs.
/// </summary>
public sealed class Tov_GuildMemberItem : Component
{
    private const string LevelColour = Ink.Name;

    public Picture profileImag;
    public Text userName;

    /// <summary>The points that the member has brought the guild.</summary>
    public Text? guildPoint;

    /// <summary>The member's raid score of the season.</summary>
    public Text? battlePoint;

    public Node masterIcon, subIcon, onLineIcon;

    /// <summary>The parent of the member's numbers, in rows whose buttons stand in the same place.</summary>
    public Node? numbers;

    /// <summary>
    /// The row's buttons. On the manage page they appoint or dismiss the member, remove the member, and hand the guild over. For an applicant the first two
    /// accept and refuse.
    /// </summary>
    public Button? btnOK, btnCancel, btnMaster;

    /// <summary>
    /// The caption of the first button. Only the rows of the manage page have it, and only their buttons depend on the player's grade.
    /// </summary>
    public Text? okBtnText;

    [State]
    public Action<Tov_GuildMember>? okAction, cancelAction, masterAction;

    private Tov_GuildMember? shown;

    public void SetMemberItem(Tov_GuildMember member)
    {
        shown = member;
        profileImag.Sprite = HeroPortrait.Small(member.profile);
        userName.Value = $"<color={LevelColour}>{Format.LevelFrom0(member.level)}</color> {Text.Escape(member.nickName)}";
        guildPoint?.Value = Format.Number(member.guildPoint);
        battlePoint?.Value = GuildLook.Score(member.guildScore);
        onLineIcon.SetActive(member.isOnline);
        SetMemberGrade(member.guildGrade);
        if (okBtnText != null)
        {
            ShowRights(member, Tov_UserInfo.Instance.guildManager.myInfo);
        }
    }

    protected override void OnCreated()
    {
        btnOK?.Click.Add(() => okAction?.Invoke(shown!));
        btnCancel?.Click.Add(() => cancelAction?.Invoke(shown!));
        btnMaster?.Click.Add(() => masterAction?.Invoke(shown!));
    }

    /// <summary>Shows the icon of a grade, and on the first button whether it appoints or dismisses the member.</summary>
    private void SetMemberGrade(int grade)
    {
        bool isDeputy = grade == GuildGrade.Deputy;
        masterIcon.SetActive(grade == GuildGrade.Master);
        subIcon.SetActive(isDeputy);
        if (okBtnText != null)
        {
            okBtnText.Value = Tov_Language.STR(isDeputy ? "value_Guild_dismiss" : "value_Guild_appoint");
            okBtnText.Style = isDeputy ? "button-brown" : "button";
            string picture = isDeputy ? "UI_Button_46" : "UI_Button_45";
            btnOK!.Get<Picture>()!.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", picture);
        }
    }

    private void ShowRights(Tov_GuildMember member, Tov_GuildMember player)
    {
        bool outranks = player.guildGrade < member.guildGrade;
        btnOK!.Node.SetActive(outranks && player.IsMaster);
        btnMaster!.Node.SetActive(outranks && player.IsMaster);
        btnCancel!.Node.SetActive(outranks);
        numbers?.SetActive(!outranks);
    }
}
