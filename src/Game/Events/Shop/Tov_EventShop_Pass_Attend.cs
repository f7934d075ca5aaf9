/*
 * Supplies the base pass page with attendance steps, the claim request and the progress counts,
 * which live in the shop manager's attendPassData, not here.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The pass whose steps are days on which the player comes.</summary>
public sealed class Tov_EventShop_Pass_Attend : Tov_EventShop_Pass
{
    protected override List<PassReward.Param> Rewards => EventTables.PassSteps(PassReward.Attendance);

    protected override (int Free, int Premium, int Reached) Progress
    {
        // Without pass data all three are 0, so Open finds nothing to claim and sends no request.
        get => Shop.attendPassData is { } pass ? (pass.now_attend_step, pass.cash_attend_step, pass.today_cnt) : default;
        set
        {
            // Written when a claim is answered; Open claims only if Reached exceeds Free, which
            // needs pass data.
            Tov_NetCashEventShopList.AttendPass pass = Shop.attendPassData!;
            (pass.now_attend_step, pass.cash_attend_step, pass.today_cnt) = value;
        }
    }

    public override void RequestReward() =>
        Claim(new Tov_NetAttendPassReward(), static answer => (answer.now_attend_step, answer.cash_attend_step, answer.today_cnt));

    protected override string StepName(int step) => Tov_Language.STR("value_event_day", Format.Number(step));
}
