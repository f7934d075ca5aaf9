namespace Hollin.TovRPG;

/// <summary>The stamps that gems spent on draws bring.</summary>
internal static class Stamps
{
    /// <summary>A draw's answer has no place for them, but every row of the shop's list tells the player's total.</summary>
    public static void Take(Tov_NetShopList.ResultInfo answer)
    {
        if (answer.Shop is [var row, ..])
        {
            Tov_UserInfo.Instance.mileage = row.mileage;
        }
    }
}
