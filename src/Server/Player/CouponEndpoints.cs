/*
 * Redeems a coupon once per player: the typed code is looked up in the Coupon table, checked
 * against the player's used codes, and its item is sent by mail.
 */
namespace Hollin.TovRPG.Server;

/// <summary>The coupons that the player has used.</summary>
[Stored("coupons")]
internal sealed class UsedCoupons
{
    public List<string> codes = [];
}

[Endpoint("user/register/coupon")]
internal sealed class EventCoupon : Handler<Tov_NetEventCoupon.userData, NoData>
{
    protected override NoData Answer(Tov_NetEventCoupon.userData body, Call call)
    {
        string code = body.coupon_name.Trim();
        if (call.Table<Coupon>().Rows().Find(row => row.code.Equals(code, StringComparison.OrdinalIgnoreCase)) is not { } coupon)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_EXIST_COUPON, "there is no such coupon");
        }

        List<string> used = call.Get<UsedCoupons>().codes;
        if (used.Contains(coupon.code))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_USE_COUPON, "the coupon was used");
        }

        // This keeps the table's spelling, not the typed one. So " abc" and "ABC" lead to the same
        // entry, and the exact comparison above finds it.
        used.Add(coupon.code);
        call.Get<Mailbox>().Send("letter_coupon", (Tov_Property)coupon.itemId, coupon.count, call);
        return new();
    }
}
