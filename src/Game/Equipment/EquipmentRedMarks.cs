namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the equipment.</summary>
public static class EquipmentRedMarks
{
    /// <summary>The number of pieces that the player hasn't looked at yet.</summary>
    public static int NewPieces => Pieces.Count(static piece => piece.isNew);

    /// <summary>The number of rewards that wait in the collection, also for pieces that the server hasn't listed there yet.</summary>
    public static int WaitingRewards => Tov_UserInfo.Instance.equipCollection.WaitingRewardsWith(Pieces.Select(static piece => piece.equipId));

    private static Tov_InvenEquipData[] Pieces => Tov_UserInfo.Instance.equipInven.GetItems();
}
