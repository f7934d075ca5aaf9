namespace Hollin.TovRPG;

/// <summary>The stamps that the player gets for gems spent on draws.</summary>
internal static class Stamps
{
    /// <summary>Takes over the number of stamps. A draw's answer doesn't tell it, but every row of the shop's list does.</summary>
    public static void Take(Tov_NetShopList.ResultInfo answer)
    {
        if (answer.Shop is [var row, ..])
        {
            Tov_UserInfo.Instance.mileage = row.mileage;
        }
    }
}
