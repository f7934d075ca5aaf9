using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Welcomes the player to a guild that they have joined or founded.</summary>
public sealed class Tov_Popup_GuildJoin : Tov_Popup
{
    public const int Founded = 0, Joined = 1;

    public Picture flag, emblem;

    /// <summary>The congratulation to a founder, and the welcome to a new member.</summary>
    public Node createMsgObj, joinMsgObj;

    /// <summary>The words of the welcome, which name the guild.</summary>
    public Text joinMsg;

    /// <summary>The occasion, <see cref="Founded"/> or <see cref="Joined"/>, and the numbers of the guild's pictures.</summary>
    [State]
    public int type, flagNum, emblemNum;

    [State]
    public string guildName = "";

    public static void Announce(int type, Tov_GuildInfo guild) => Popups.Open<Tov_Popup_GuildJoin>(popup =>
    {
        popup.type = type;
        popup.flagNum = guild.flag;
        popup.emblemNum = guild.emblem;
        popup.guildName = guild.guildName;
    });

    public override void SetPopup()
    {
        GuildLook.ShowBanner(flag, emblem, flagNum, emblemNum);
        createMsgObj.SetActive(type != Joined);
        joinMsgObj.SetActive(type == Joined);
        joinMsg.Value = Tov_Language.STR("value_popup_Guild_Join", Text.Escape(guildName));
    }
}
