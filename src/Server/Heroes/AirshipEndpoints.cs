/*
 * Lets a player spend points on brighter lanterns, or pay gems to get those points back. Both
 * requests change the lanterns in Airship and the counts in Bag, and both test whether the step is
 * possible before they take anything. They answer with the new totals.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Raises a lantern by a level.</summary>
[Endpoint("user/element/up")]
internal sealed class LanternUp : Handler<Tov_NetFlyShipSkillUp.userData, Tov_NetFlyShipSkillUp.ResultInfo>
{
    protected override Tov_NetFlyShipSkillUp.ResultInfo Answer(Tov_NetFlyShipSkillUp.userData body, Call call)
    {
        int[] lanterns = call.Get<Airship>().lanterns;
        // The type is an index into the array, from 0 for fire to 3 for dark, so 4 is refused.
        if (body.type < 0 || body.type >= lanterns.Length)
        {
            throw Refusal.NotPossible($"there is no lantern {body.type}");
        }

        int next = lanterns[body.type] + 1;
        // The row of the level to be reached holds the price: going from 1 to 2 costs the points
        // of row 2.
        if (next > AirshipRules.TopLevel || call.Data.GetFlyShipSkillData(body.type, next) is not { } step)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"lantern {body.type} can't be brighter");
        }

        Bag bag = call.Get<Bag>();
        // Paid before the level is written, so a throw here leaves the lantern as it was.
        bag.Take(AirshipRules.Points, step.point);
        lanterns[body.type] = next;
        return new()
        {
            fire = lanterns[0],
            light = lanterns[1],
            water = lanterns[2],
            dark = lanterns[3],
            user_item = new() { item_key = (int)AirshipRules.Points, item_count = bag[AirshipRules.Points] },
        };
    }
}

/// <summary>Puts all lanterns back to level 1 and gives back every point that was spent on them.</summary>
[Endpoint("user/element/init")]
internal sealed class LanternReset : Handler<NoData, Tov_NetFlyShipSkillReset.ResultInfo>
{
    protected override Tov_NetFlyShipSkillReset.ResultInfo Answer(NoData body, Call call)
    {
        Airship ship = call.Get<Airship>();
        // Must be worked out before the levels are put back, because it is derived from them.
        int spent = AirshipRules.PointsSpent(call.Data, ship.lanterns);
        if (spent == 0)
        {
            throw Refusal.NotPossible("all lanterns are as they were");
        }

        Bag bag = call.Get<Bag>();
        // The price depends on the resets made so far, so it is read before the count goes up. The
        // first reset uses row 0.
        bag.Take(Tov_Property.Gem, call.Data.GetFlyShipResetData(ship.resets)!.value);
        bag.Add(AirshipRules.Points, spent);
        ship.lanterns = [1, 1, 1, 1];
        ship.resets++;
        return new()
        {
            refund_type = (int)AirshipRules.Points,
            total_cnt = bag[AirshipRules.Points],
            element_init_cnt = ship.resets,
            money_cnt = bag[Tov_Property.Gem],
        };
    }
}
