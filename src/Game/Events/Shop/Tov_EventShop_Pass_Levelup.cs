using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The pass whose steps are levels of the player.</summary>
public sealed class Tov_EventShop_Pass_Levelup : Tov_EventShop_Pass
{
    protected override List<PassReward.Param> Rewards => EventTables.PassSteps(PassReward.Level);

    // In spite of its name, next_step is the number of steps whose level the player has reached.
    protected override (int Free, int Premium, int Reached) Progress
    {
        get => Shop.levelPassData is { } pass ? (pass.now_reward_step, pass.cash_reward_step, pass.next_step) : default;
        set
        {
            Tov_NetCashEventShopList.LevelPass pass = Shop.levelPassData!;
            (pass.now_reward_step, pass.cash_reward_step, pass.next_step) = value;
        }
    }

    public override void RequestReward() =>
        Claim(new Tov_NetLevelUpReward(), static answer => (answer.now_reward_step, answer.cash_reward_step, answer.next_step));

    protected override string StepName(int step) => Format.Level(step);
}
