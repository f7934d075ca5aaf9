namespace Hollin.TovRPG;

// The answers of the publisher's store, which come as JSON.

/// <summary>An order that the store has taken.</summary>
public sealed class ZPPurchaseResultData
{
    public string pay_id = "", store_product_id = "", transaction_id = "", purchased_time = "", is_already_purchased = "", purchase_token = "",
        user_payload = "", transaction_type = "", store_product_type = "", developer_payload = "";
}

public sealed class ZPPurchaseResponse
{
    public int response_code;
    public ZPPurchaseResultData? value;
}

public sealed class ZPRestorePurchaseResponse
{
    public int response_code;
    public ZPPurchaseResultData[]? value;
}
