/*
 * Saves the heroes' places in squads, five to a squad, through the player's SquadBook, which both
 * handlers get from the call. One takes a single squad and answers with its power, the other takes
 * a list and answers with no data.
 */
namespace Hollin.TovRPG.Server;

[Endpoint("user/slot/setup")]
internal sealed class SlotSetup : Handler<Tov_NetSlotSetup.userData, Tov_NetSlotSetup.ResultInfo>
{
    protected override Tov_NetSlotSetup.ResultInfo Answer(Tov_NetSlotSetup.userData body, Call call)
    {
        SquadBook squads = call.Get<SquadBook>();
        // Must come before Power below, which gets only the group number and so relies on what the
        // book holds by then.
        squads.Set(body.group_no, [body.slot_1, body.slot_2, body.slot_3, body.slot_4, body.slot_5], call);
        return new()
        {
            group_no = body.group_no,
            slot_1 = body.slot_1,
            slot_2 = body.slot_2,
            slot_3 = body.slot_3,
            slot_4 = body.slot_4,
            slot_5 = body.slot_5,
            battle_point = squads.Power(body.group_no, call),
        };
    }
}

/// <summary>Saves any number of squads at once. Only the limit battle asks for it, a second arena to which no screen leads yet.</summary>
[Endpoint("user/limit/pvp/slot/setup")]
internal sealed class LimitSlotSetup : Handler<Tov_NetPvpSlotSetting.userData, NoData>
{
    protected override NoData Answer(Tov_NetPvpSlotSetting.userData body, Call call)
    {
        // Squads are set one by one in the order sent, and an empty list sets nothing.
        foreach (SlotGroupData squad in body.group_list)
        {
            call.Get<SquadBook>().Set(squad.group_no, [squad.slot_1, squad.slot_2, squad.slot_3, squad.slot_4, squad.slot_5], call);
        }

        return new();
    }
}
