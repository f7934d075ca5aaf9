/*
 * Builds the invitation's text from a guild's name and level, which must be set before SetPopup
 * reads them.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells the player that a guild invites them.</summary>
public sealed class Tov_Popup_InviteMessage : Tov_Popup
{
    public Text message;

    [State]
    public string guildName = "";

    [State]
    public int guildLevel;

    public override void SetPopup()
    {
        // Escaping keeps a name's characters from being read as markup.
        string guild = $"{Format.Level(guildLevel)} {Text.Escape(guildName)}";
        message.Value = Tov_Language.STR_C("value_Guild_invite_message", Ink.Name, guild);
    }
}
