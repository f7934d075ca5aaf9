namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the equipment.</summary>
public static class EquipmentRedMarks
{
    /// <summary>The number of pieces that the player hasn't looked at yet.</summary>
    public static int NewPieces => Unseen.Count();

    /// <summary>The number of rewards that wait in the collection, also for new pieces that the server hasn't listed there yet.</summary>
    public static int WaitingRewards => Tov_UserInfo.Instance.equipCollection.WaitingRewardsWith(Unseen.Select(static piece => piece.equipId));

    private static IEnumerable<Tov_InvenEquipData> Unseen => Tov_UserInfo.Instance.equipInven.GetItems().Where(static piece => piece.isNew);
}
