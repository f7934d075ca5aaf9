namespace Hollin.TovRPG;

/// <summary>Whether the airship shows a red mark.</summary>
public static class AirshipRedMarks
{
    /// <summary>Whether the player can pay for the next level of at least one element.</summary>
    public static bool CanRaiseAny => Enumerable.Range(0, Tov_UserInfo.Instance.skillPoint.Length).Any(CanRaise);

    public static bool CanRaise(int element)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int level = player.skillPoint[element];
        return level < AirshipRules.TopLevel
            && player.Amount(AirshipRules.Points) >= Tov_Data.Instance.GetFlyShipSkillData(element, level + 1)?.point;
    }
}
