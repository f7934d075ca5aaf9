namespace Hollin.TovRPG;

/// <summary>The mailbox's tabs; the server's kinds of mail are the same.</summary>
public enum Tov_MainBoxType
{
    Notice = 0,
    Goods = 1,
    Friend = 2,
    Other = 3,
    None = 4,
}

/// <summary>A letter with what lies in it.</summary>
public sealed class Tov_PostMail
{
    public Tov_MainBoxType type;

    /// <summary>The server's number.</summary>
    public int typeKey;

    public int sender;
    public string senderName = "";
    public int senderProfile;
    public string mailTitle = "";
    public string message = "";

    /// <summary>The gifts were taken.</summary>
    public bool received;

    public bool isNew;

    /// <summary>Stays when the whole box is taken.</summary>
    public bool isUnity;

    /// <summary>Was taken while the box was open, and isn't shown any more.</summary>
    public bool isRemove;

    public DateTime sendTime;
    public DateTime endTime;
    public Tov_InvenItemData[] itemData = [];
}
