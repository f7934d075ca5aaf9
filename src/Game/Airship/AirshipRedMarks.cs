namespace Hollin.TovRPG;

/// <summary>Whether the airship shows a red mark.</summary>
public static class AirshipRedMarks
{
    /// <summary>The number of elements whose next level the player can pay for. The mark shows while there is one.</summary>
    public static int RaisableElements => Enumerable.Range(0, Tov_UserInfo.Instance.skillPoint.Length).Count(CanRaise);

    public static bool CanRaise(int element)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int level = player.skillPoint[element];
        return level < AirshipRules.TopLevel
            && player.Amount(AirshipRules.Points) >= Tov_Data.Instance.GetFlyShipSkillData(element, level + 1)?.point;
    }
}
