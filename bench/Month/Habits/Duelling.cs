using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench.Month;

/// <summary>
/// Fights the day's five fights in the arena against the first opponent whom the game offers, takes their reward and buys the cheapest upgrades.
/// </summary>
internal sealed class Duelling(Visit visit) : Habit(visit)
{
    public override GuidePlace Place => GuidePlace.Arena;

    public override int OpensAfter => UnlockStage.Arena;

    private static Tov_PvpManager Arena => Player.pvpManager;

    /// <summary>Whether the day's reward or the guide asks for another fight.</summary>
    private static bool WantsToFight => Arena.ticketEventCount < Tov_PvpManager.FightsForReward || Wishes.Guide?.place == GuidePlace.Arena;

    public override void Follow()
    {
        Tov_PvpFormationPage page = Ways.FromWorld<Tov_PvpFormationPage>("arena");
        Ways.Arrange(page.editor, Company.Squad);
        while (Arena.matchCount > 0 && Visit.HasTime && WantsToFight)
        {
            Tov_PvpMatchPage match = Ways.Open<Tov_PvpMatchPage>("find");
            Hands.Await("an opponent", () => match.otherInfo != null);
            double opponent = match.otherInfo!.powerScore / (double)SquadRules.Power(PlayerSquad.Arena.Heroes);
            Fight("fight", opponent);
            Ways.Open<Tov_PvpFormationPage>("arena");
        }

        if (Arena.ticketEventStatus == Tov_PvpManager.RewardReady)
        {
            Hands.TapUntil("formation/collect", static () => Arena.ticketEventStatus != Tov_PvpManager.RewardReady);

            // The gems of the day, and the day's part of the season's.
            int gems = Tov_PvpManager.RewardGems + (Data.GetPvpTierInfo(Arena.selectMode, Arena.pvpInfo.tier)!.seasonGems / ArenaSeasons.Days);
            Visit.Diary.Today.HabitOf(nameof(Duelling)).Letters += gems * Earnings.Gem;
        }

        while (Arena.upgradeInfo.Where(static upgrade => upgrade.NextPrice <= Arena.fame).MinBy(static upgrade => upgrade.NextPrice) is { } cheapest)
        {
            int level = cheapest.level;
            Ways.Open<Tov_PvpUpgradeUI>("toUpgrades");
            Hands.TapUntil($"upgrade{cheapest.id - 1}/raise", () => cheapest.level > level);
        }
    }
}
