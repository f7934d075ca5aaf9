using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Spends the airship's points on the element whose next level costs least for each favourite whom it helps.</summary>
internal sealed class LightingLanterns(Visit visit) : Habit(visit)
{
    private static int BestElement =>
        Company.Favourites.CountBy(static hero => hero.element).MinBy(static element => (float)Price(element.Key) / element.Value).Key;

    public override void Follow()
    {
        for (int element = BestElement; AirshipRedMarks.CanRaise(element); element = BestElement)
        {
            Hands.Tap(Ways.FromLobby<Tov_Popup_FlyShipInfo>("airship").lanterns[element].raise.Node);
            Hands.Confirm<Tov_Popup_SkyShipLvUp>();
            Hands.Confirm<Tov_Popup_SkyShipLvUp2>();
        }
    }

    /// <summary>The points for an element's next level. After the last one the table would give the price of that again.</summary>
    private static int Price(int element)
    {
        int level = Player.skillPoint[element];
        return level < AirshipRules.TopLevel ? Data.GetFlyShipSkillData(element, level + 1)!.point : int.MaxValue;
    }
}
