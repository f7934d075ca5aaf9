namespace Hollin.TovRPG;

// The answers of the publisher's store, which come as JSON.

/// <summary>An order that the store has taken. The game uses the ids, the token and the payload of the developer.</summary>
public sealed class ZPPurchaseResultData
{
    public string pay_id = "", store_product_id = "", transaction_id = "", purchased_time = "", is_already_purchased = "", purchase_token = "",
        user_payload = "", transaction_type = "", store_product_type = "", developer_payload = "";
}

/// <summary>
/// The answer to an order. Its code is one of <see cref="ZenvoPlus.Constants.ResponseCode"/>. Nothing reads that, since a failure comes as another event.
/// </summary>
public sealed class ZPPurchaseResponse
{
    public int response_code;
    public ZPPurchaseResultData? value;
}

/// <summary>The answer to the question for unfinished orders.</summary>
public sealed class ZPRestorePurchaseResponse
{
    public int response_code;
    public ZPPurchaseResultData[]? value;
}
