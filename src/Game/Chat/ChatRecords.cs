namespace Hollin.TovRPG;

/// <summary>A line of the chat, as the panel shows and remembers it.</summary>
public sealed class Tov_Chat_Message
{
    public int pid;
    public int user_key;
    public int profile;
    public string name = "";
    public string msg = "";

    /// <summary>The hero that was drawn, when the line tells of one.</summary>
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
}

/// <summary>Every line of the server: what it is, and -6668 when the player may not write.</summary>
public class ChatEnvelope { public int pid, result; }

public sealed class ChatEnvelope<T> : ChatEnvelope
    where T : class
{
    public T? data;
}

public sealed class ChatWelcome { public string notice_msg = ""; public int channel, stop_chat; }

public sealed class ChatLine { public int user_key, profile, tid, sec; public string name = "", msg = "", time = ""; }

public sealed class ChatNotice { public string msg = ""; }
