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
    /// <summary>The end of a letter that doesn't run out.</summary>
    public static readonly DateTime Never = new(2999, 1, 1);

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

    /// <summary>"Collect all" leaves this letter in its tab.</summary>
    public bool isUnity;

    /// <summary>Was taken while the box was open, and isn't shown any more.</summary>
    public bool isRemove;

    public DateTime sendTime;
    public DateTime endTime;
    public Tov_InvenItemData[] itemData = [];

    /// <summary>The first gift decides how the letter is taken.</summary>
    public Tov_Property FirstGift => itemData.FirstOrDefault()?.itemId ?? 0;

    public static Tov_PostMail From(Tov_NetMailboxList.UserMailBoxData row)
    {
        (int Item, int Count)[] gifts =
        [
            (row.item_key_01, row.item_count_01), (row.item_key_02, row.item_count_02), (row.item_key_03, row.item_count_03),
            (row.item_key_04, row.item_count_04), (row.item_key_05, row.item_count_05),
        ];
        return new()
        {
            type = (Tov_MainBoxType)row.mail_type,
            typeKey = row.idx,
            sender = row.sender_key,
            senderName = row.sender_nickname,
            senderProfile = row.profile_num,
            mailTitle = row.title,
            message = row.message,
            received = row.mail_reward > 0,
            isUnity = row.mail_unity > 0,
            sendTime = Wire.ReadTime(row.received_time),
            endTime = Wire.ReadTime(row.end_time),

            // The answer names no more than five, but a letter may hold more.
            itemData = [.. gifts.Concat(Enumerable.Repeat((Item: 0, Count: 0), row.total_item_count)).Take(row.total_item_count).Select(static gift => new Tov_InvenItemData
            {
                invenKey = gift.Item,
                count = gift.Count,
                itemName = Tov_Data.Instance.GetItemParam(gift.Item)?.name ?? "",
            })],
        };
    }
}
