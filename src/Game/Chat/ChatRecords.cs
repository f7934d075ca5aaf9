namespace Hollin.TovRPG;

/// <summary>A line of the chat, as the panel shows and remembers it.</summary>
public sealed class Tov_Chat_Message
{
    public int pid;
    public int user_key;
    public int profile;
    public string name = "";
    public string msg = "";

    /// <summary>The id of the hero whom somebody has drawn, if the line tells of that.</summary>
    public int tid;

    public DateTime time;
}

/// <summary>Something that happened in the player's guild.</summary>
public sealed class Tov_Chat_Guild_Notice
{
    public int pid;
    public int type;
    public int act_user_key;
    public string act_user_name = "";
    public int target_user_key;
    public string target_user_name = "";
    public string param_name = "";
    public int next_grade;
    public int old_grade;
    public string time = "";

    /// <summary>Takes over a line of the guild's history.</summary>
    public void SetChatMessage(Tov_NetGuildNoticeList.LogData row)
    {
        (pid, type, time, param_name) = ((int)Tov_ChatSystem.MessageType.GuildNotice, row.type, row.time, row.param_name);
        (act_user_key, act_user_name, target_user_key, target_user_name) = (row.act_user_key, row.act_user_name, row.target_user_key, row.target_user_name);
        (old_grade, next_grade) = (row.old_grade, row.next_grade);
    }

    public DateTime Time() => Wire.ReadTime(time);
}

/// <summary>Something that happened in the guild war: 1 won, 2 lost, 3 met at sea.</summary>
public sealed class Tov_Chat_War_Notice
{
    public int pid;
    public int type;
    public string act_name = "";
    public string target_name = "";
    public int target_tid;
    public string time = "";

    public DateTime Time() => Wire.ReadTime(time);
}
