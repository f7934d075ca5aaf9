namespace Hollin.TovRPG;

/// <summary>
/// All that the desktop's publisher remembers. It lies in the save, beside the accounts: so it comes along when the save is copied, and a backup brings both
/// back as they were together.
/// </summary>
public sealed record PublisherRecord
{
    /// <summary>The provider of the last sign-in.</summary>
    public Tov_SNS LastProvider { get; init; }

    /// <summary>Null until the player has agreed to the terms.</summary>
    public Consent? Consent { get; init; }

    /// <summary>Whether the publisher's server may send messages. It sends none to a desktop, so nothing reads this.</summary>
    public bool PushAllowed { get; init; } = true;

    /// <summary>
    /// The pocket money at <see cref="MoneyCame"/>, less what was spent since. What has come since isn't in it: <see cref="PocketMoney"/> adds that.
    /// </summary>
    public int Money { get; init; }

    /// <summary>The time at which money last came. A new purse has none yet.</summary>
    public DateTime MoneyCame { get; init; }

    /// <summary>What was paid for and hasn't been delivered yet.</summary>
    public IReadOnlyList<StoredOrder> Orders { get; init; } = [];
}

/// <summary>The player's consent to the terms, with two things that can be refused.</summary>
/// <param name="Advertising">Whether notifications may come. The publisher calls them advertising.</param>
/// <param name="AtNight">Whether they may also come at night.</param>
public sealed record Consent(bool Advertising, bool AtNight);

/// <summary>An order and the number of the member who has paid for it.</summary>
public sealed record StoredOrder(int Member, Order Order);

/// <summary>A purchase as the game and its server read it.</summary>
/// <param name="purchase_token">The receipt. The store writes it whenever it hands out the order, so a stored order needs none.</param>
public sealed record Order(
    string pay_id,
    string store_product_id,
    string transaction_id,
    string purchased_time,
    string purchase_token = "",
    string is_already_purchased = "false",
    string user_payload = "",
    string transaction_type = "purchase",
    string store_product_type = "consumable",
    string developer_payload = "");

/// <summary>The save, as the desktop's publisher uses it. All of its members may be slow for a moment, and any thread may call them.</summary>
public interface IPublisherSave
{
    /// <summary>What the publisher remembers, or null if the save can't be read at present.</summary>
    PublisherRecord? Read();

    /// <summary>Stores what the publisher remembers for good. Returns false, and changes nothing, if that isn't possible at present.</summary>
    bool Write(PublisherRecord record);

    /// <summary>
    /// The members who get to an account through a provider, or null if the save can't be read at present. The one who has played last comes first. There is
    /// one at most, unless an older version has begun a new game beside an account that it didn't find.
    /// </summary>
    IReadOnlyList<SavedMember>? MembersOf(Tov_SNS provider);
}

/// <summary>A member who has an account in the save.</summary>
/// <param name="Number">The member's number.</param>
/// <param name="Nickname">The account's name in the game.</param>
public sealed record SavedMember(int Number, string Nickname);
