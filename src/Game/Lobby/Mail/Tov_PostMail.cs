namespace Hollin.TovRPG;

/// <summary>The mailbox's tabs, which are also the server's kinds of letters. None stands for a closed mailbox.</summary>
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
    /// <summary>The end time of letters that are kept for good.</summary>
    public static readonly DateTime Never = new(2999, 1, 1);

    /// <summary>The most letters that the mailbox lists. The others follow as soon as there is room.</summary>
    public const int MostListed = 100;

    public Tov_MainBoxType type;

    /// <summary>The number by which the server knows the letter.</summary>
    public int typeKey;

    // No screen shows who has sent a letter.

    /// <summary>The key of the player who has sent the letter.</summary>
    public int sender;

    public string senderName = "";

    /// <summary>The number of the sender's portrait.</summary>
    public int senderProfile;

    public string mailTitle = "";
    public string message = "";

    /// <summary>Whether the gifts have been taken.</summary>
    public bool received;

    /// <summary>Whether the player hasn't seen the letter yet.</summary>
    public bool isNew;

    /// <summary>Whether "Collect all" leaves the letter in its tab, because its gift is a box.</summary>
    public bool isUnity;

    /// <summary>Whether the letter has disappeared since the mailbox was opened, because its gifts have been taken.</summary>
    public bool isRemove;

    public DateTime sendTime;
    public DateTime endTime;
    public Tov_InvenItemData[] itemData = [];

    /// <summary>The first gift, which decides how the letter is taken. Without gifts it is 0.</summary>
    public Tov_Property FirstGift => itemData.FirstOrDefault()?.itemId ?? 0;

    public static Tov_PostMail From(Tov_NetMailboxList.UserMailBoxData row)
    {
        (int Item, int Count)[] gifts =
        [
            (row.item_key_01, row.item_count_01), (row.item_key_02, row.item_count_02), (row.item_key_03, row.item_count_03),
            (row.item_key_04, row.item_count_04), (row.item_key_05, row.item_count_05),
        ];

        // The answer names no more than five gifts. If a letter holds more, the others become entries without an item.
        IEnumerable<(int Item, int Count)> all = Enumerable.Range(0, row.total_item_count).Select(place => gifts.ElementAtOrDefault(place));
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
            itemData = [.. all.Select(static gift => new Tov_InvenItemData
            {
                invenKey = gift.Item, // of an item, this is its id
                count = gift.Count,
                itemName = Tov_Data.Instance.GetItemParam(gift.Item)?.name ?? "",
            })],
        };
    }
}
