using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row of the chat: a portrait and a bubble that is as large as its words.</summary>
public sealed class Tov_ChatMessageBox : Component
{
    /// <summary>What the bubble adds to its words, in width and height.</summary>
    private static readonly Vector2 Padding = new(28, 46);

    public Text chatMsg, nickName, sendTime;
    public Picture mBox, profileImage;

    /// <summary>The bubble's colour for a player's line, and for news of guild and war.</summary>
    public Colour lineColour, newsColour;

    /// <summary>0 for the player's own row.</summary>
    public int type;

    public bool IsOwn => type == 0;

    /// <summary>The width at which words wrap.</summary>
    public float textWidth = 330;

    /// <summary>The time at which the line was written.</summary>
    [State]
    public DateTime getTime;

    public void SetMsg(Tov_Chat_Message message)
    {
        bool isNews = message.pid is (int)Tov_ChatSystem.MessageType.GuildNotice or (int)Tov_ChatSystem.MessageType.GuildWarNotice;
        nickName.Value = Text.Escape(message.name);
        chatMsg.Value = Text.Escape(message.msg);
        mBox.Colour = isNews ? newsColour : lineColour;

        // News come without a portrait. Every player's line got one when it was read.
        profileImage.Sprite = HeroPortrait.Small(message.profile > 0 ? message.profile : Tov_ChatSystem.DefaultProfile);
        getTime = message.time;
        SetTime();

        // One unit more than needed keeps rounding from breaking a line that just fits.
        Vector2 words = chatMsg.PreferredSize(textWidth);
        float width = Math.Max(words.X, nickName.PreferredSize().X) + 1;
        Vector2 bubble = Padding + new Vector2(width, words.Y);
        mBox.Node.Place!.Size = bubble;
        Node.Place!.Size = Node.Place.Size with { Y = bubble.Y };
    }

    /// <summary>A line of the guild's history.</summary>
    public void SetMsg(Tov_Chat_Guild_Notice notice) => SetMsg(ChatTexts.Of(notice, isLive: false));

    /// <summary>Writes how long ago the line was written. A line without a date shows nothing.</summary>
    public void SetTime() => sendTime.Value = getTime == default ? "" : Ago(Stage.Clock.Now - getTime);

    /// <summary>Does the same as <see cref="Format.Ago"/>, but with the chat's own texts.</summary>
    private static string Ago(TimeSpan passed) => passed switch
    {
        { Days: > 0 and var days } => Tov_Language.STR("value_chat_time_day", Format.Number(days)),
        { Hours: > 0 and var hours } => Tov_Language.STR("value_chat_time_hour", Format.Number(hours)),
        { Minutes: > 0 and var minutes } => Tov_Language.STR("value_chat_time_min", Format.Number(minutes)),
        _ => Tov_Language.STR("value_chat_time"),
    };
}
