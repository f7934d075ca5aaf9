using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Fights the day's five fights in the arena against whoever comes first, takes their reward and spends its fame on the cheapest upgrades.</summary>
internal sealed class Duelling(Visit visit) : Habit(visit)
{
    public override GuidePlace Place => GuidePlace.Arena;

    public override int OpensAfter => UnlockStage.Arena;

    private static Tov_PvpManager Arena => Player.pvpManager;

    public override void Follow()
    {
        Tov_PvpFormationPage page = Ways.FromWorld<Tov_PvpFormationPage>("arena");
        Ways.Arrange(page.editor, Company.Squad);
        while (Arena.matchCount > 0 && Visit.HasTime && (Arena.ticketEventCount < Tov_PvpManager.FightsForReward || Wishes.Guide?.place == Place))
        {
            Ways.Open<Tov_PvpMatchPage>("find");
            Fight("fight");
            Ways.Open<Tov_PvpFormationPage>("arena");
        }

        if (Arena.ticketEventStatus == Tov_PvpManager.RewardReady)
        {
            Hands.TapUntil("formation/collect", static () => Arena.ticketEventStatus != Tov_PvpManager.RewardReady);
        }

        while (Arena.upgradeInfo.Where(static upgrade => upgrade.NextPrice <= Arena.fame).MinBy(static upgrade => upgrade.NextPrice) is { } cheapest)
        {
            int level = cheapest.level;
            Ways.Open<Tov_PvpUpgradeUI>("toUpgrades");
            Hands.TapUntil($"upgrade{cheapest.id - 1}/raise", () => cheapest.level > level);
        }
    }
}
