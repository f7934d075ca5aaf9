using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild invites the player.</summary>
public sealed class Tov_Popup_InviteMessage : Tov_Popup
{
    private const string NameColour = Ink.Name;

    public Text message;

    [State]
    public string guildName = "";

    [State]
    public int guildLevel;

    public override void SetPopup() => message.Value = Tov_Language.STR_C("value_Guild_invite_message", NameColour, $"{Format.Level(guildLevel)} {Text.Escape(guildName)}");
}
