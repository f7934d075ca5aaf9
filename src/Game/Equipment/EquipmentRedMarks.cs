namespace Hollin.TovRPG;

/// <summary>What lights the red marks of the equipment.</summary>
public static class EquipmentRedMarks
{
    /// <summary>The number of pieces that the player hasn't looked at yet.</summary>
    public static int NewPieces => Tov_UserInfo.Instance.equipInven.GetItems().Count(static piece => piece.isNew);

    /// <summary>The number of rewards that wait in the collection, as the client last heard.</summary>
    public static int WaitingRewards => Tov_UserInfo.Instance.equipCollection.WaitingRewards;
}
