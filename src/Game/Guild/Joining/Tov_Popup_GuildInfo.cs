using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows any guild with its members, and on the join page the button that joins it.</summary>
public sealed class Tov_Popup_GuildInfo : Tov_Popup
{
    /// <summary>What the popup's button does. Without an offer there is no button.</summary>
    public enum Offer
    {
        None = 0,
        Join = 1,
        Apply = 2,
    }

    public Picture flag, emblem;
    public Text guildName, guildRanking, memberCount, okBtnText;

    /// <summary>The guild's raid score of the season.</summary>
    public Text battlePoint;

    public CellList memberItems;

    [State]
    public Offer infoType;

    [State]
    public Tov_GuildInfo info;

    [State]
    public Tov_GuildMember[] members = [];

    /// <summary>Asks the server for a guild and opens the popup with it.</summary>
    public static void LookUp(Component screen, int guildKey, Action<Tov_Popup_GuildInfo>? fill = null) => screen.Ask(
        new Tov_NetGuildSearchKey { data = new() { guild_key = guildKey } },
        show: answer => Popups.Open<Tov_Popup_GuildInfo>(popup =>
        {
            popup.info = Tov_GuildInfo.From(answer.guild!);
            popup.members = Array.ConvertAll(answer.member_list, Tov_GuildMember.From);
            fill?.Invoke(popup);
        }),
        known: new() { [Tov_NetErrorCode.NOT_EXIST_GUILD] = static () => Popups.Refuse(Tov_Language.STR("value_Guild_gone")) });

    public override void SetPopup()
    {
        GuildLook.ShowBanner(flag, emblem, info);
        guildName.Value = GuildLook.NameAndLevel(info.guildName, info.level);
        memberCount.Value = GuildLook.MemberCount(members.Length);
        guildRanking.Value = Format.Number(info.ranking);
        battlePoint.Value = GuildLook.Score(info.guildScore);
        memberItems.Show(members, static (Tov_GuildMemberItem row, Tov_GuildMember member) => row.SetMemberItem(member));
        ShowOffer();
    }

    /// <summary>Shows what the button does. It is pale for a guild that the player has asked already.</summary>
    public void ShowOffer()
    {
        bool wasAsked = infoType == Offer.Apply && Tov_UserInfo.Instance.guildManager.askedGuilds.Contains(info.guildId);
        btnOk!.Node.SetActive(infoType != Offer.None);
        btnOk.Interactable = !wasAsked;
        okBtnText.Style = wasAsked ? "button-disabled" : "button";
        string applyCaption = wasAsked ? "value_Guild_button_asked" : "value_Guild_button_sign";
        okBtnText.Value = Tov_Language.STR(infoType == Offer.Join ? "value_Guild_button_join" : applyCaption);
    }

    /// <summary>Tries to join the guild. The opener closes the popup once the player is a member. After an application it stays open.</summary>
    protected override void PressOk() => actionOk?.Invoke();
}
