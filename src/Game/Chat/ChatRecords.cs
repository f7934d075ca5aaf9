namespace Hollin.TovRPG;

/// <summary>A line of the chat, as the panel shows and remembers it.</summary>
public sealed class Tov_Chat_Message
{
    /// <summary>A <see cref="Tov_ChatSystem.MessageType"/>.</summary>
    public int pid;

    /// <summary>The player who wrote it.</summary>
    public int user_key;

    /// <summary>The number of the portrait that this player has chosen. Where it is a hero's id, that hero's face shows.</summary>
    public int profile;

    public string name = "";
    public string msg = "";

    /// <summary>The hero that was drawn, when the line tells of one.</summary>
    public int tid;

    public DateTime time;
}

/// <summary>Something that happened in the player's guild. Nothing reads the players' keys and the old grade.</summary>
public sealed class Tov_Chat_Guild_Notice
{
    /// <inheritdoc cref="Tov_Chat_Message.pid"/>
    public int pid;

    /// <summary>A <see cref="GuildNews"/>.</summary>
    public int type;

    /// <summary>Who did it.</summary>
    public int act_user_key;
    public string act_user_name = "";

    /// <summary>The member whom it was done to, if there is one.</summary>
    public int target_user_key;
    public string target_user_name = "";

    /// <summary>The guild's name, when it was founded.</summary>
    public string param_name = "";

    /// <summary>The target's grade after and before it, when it has changed.</summary>
    public int next_grade;
    public int old_grade;

    public string time = "";

    /// <summary>Takes over a line of the guild's history.</summary>
    public void SetChatMessage(Tov_NetGuildNoticeList.LogData row)
    {
        pid = (int)Tov_ChatSystem.MessageType.GuildNotice;
        type = row.type;
        act_user_key = row.act_user_key;
        act_user_name = row.act_user_name;
        target_user_key = row.target_user_key;
        target_user_name = row.target_user_name;
        param_name = row.param_name;
        next_grade = row.next_grade;
        old_grade = row.old_grade;
        time = row.time;
    }

    public DateTime Time() => Wire.ReadTime(time);
}

/// <summary>Something that happened in the guild war.</summary>
public sealed class Tov_Chat_War_Notice
{
    /// <inheritdoc cref="Tov_Chat_Message.pid"/>
    public int pid;

    /// <summary>A <see cref="Tov_GuildWarLog.ActionType"/>: a fight was won, a fight was lost, or a card was found.</summary>
    public int type;

    /// <summary>Who has attacked or found the card.</summary>
    public string act_name = "";

    /// <summary>Who was attacked.</summary>
    public string target_name = "";

    /// <summary>The card that was found. After a fight it is the points, which nothing reads.</summary>
    public int target_tid;

    public string time = "";

    public DateTime Time() => Wire.ReadTime(time);
}
