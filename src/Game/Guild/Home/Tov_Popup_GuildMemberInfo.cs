/*
 * Fills the name, power and hero icons from guildMember, which must be set before SetPopup runs.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a member's squad.</summary>
public sealed class Tov_Popup_GuildMemberInfo : Tov_Popup
{
    public Text userName, powerScore;
    public Tov_HeroIcon_F[] slot = [];

    [State]
    public Tov_GuildMember guildMember;

    public override void SetPopup()
    {
        userName.Value = Text.Escape(guildMember.nickName);
        powerScore.Value = Format.Number(guildMember.battlePoint);
        // Null heroDatas becomes an empty collection, so Show isn't handed null.
        HeroIcons.Show(slot, guildMember.heroDatas ?? []);
    }
}
