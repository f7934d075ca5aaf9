using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Spends the day's dungeon tickets on the stones that the player lacks most, against bosses who aren't above the player's heroes.
/// </summary>
internal sealed class Quarrying(Visit visit) : Habit(visit)
{
    public override GuidePlace Place => GuidePlace.WeekDungeon;

    public override int OpensAfter => UnlockStage.WeekDungeon;

    public override void Follow()
    {
        // The hardest level that the player still tries. After a defeat on the easiest one there is none left.
        int hardest = int.MaxValue;
        Tov_WeekDungeonUI menu = Ways.FromWorld<Tov_WeekDungeonUI>("dungeon");
        while (Player.weekDungeonManager.battleCount > 0 && hardest >= 0)
        {
            // At the first visit a guide has opened the squad's page.
            if (menu.formationPage.Node.ActiveSelf || !PlayerSquad.WeekDungeon.Matches(Company.Squad))
            {
                Ways.Arrange(Ways.Open<SquadEditor>("editSquad"), Company.Squad);
                Hands.TapUntil("done", () => !menu.formationPage.Node.ActiveSelf);
            }

            Tov_WDGamePanel quarry = menu.gamePanels
                .Where(static panel => panel.Node.ActiveSelf)
                .MaxBy(static panel => Company.MissingStones(Stone(panel)))!;
            int difficulty = Math.Min(hardest, Difficulty(quarry));
            Hands.TapUntil(quarry.Node.Path, () => quarry.Node, () => quarry.bSelect);
            Hands.TapUntil("the difficulty", () => menu.difficutyButtons[difficulty].Node, () => menu.difficulty == difficulty);
            if (!Fight("start", opponent: difficulty + 1))
            {
                // For the rest of the visit the player stays below the level that was too hard.
                hardest = difficulty - 1;
            }

            // Every battle ends in a new main scene.
            menu = Ways.FromWorld<Tov_WeekDungeonUI>("dungeon");
        }
    }

    private static Tov_Property Stone(Tov_WDGamePanel quarry) => (Tov_Property)Data.GetWeekDungeonInfoData(quarry.dungeonId)!.reward[0];

    /// <summary>
    /// The difficulty for a dungeon, counted from 0. While a promotion waits for stones, the player chooses the one that brings most of them for a ticket, and
    /// otherwise the hardest.
    /// </summary>
    private static int Difficulty(Tov_WDGamePanel quarry)
    {
        Tov_Property stone = Stone(quarry);
        bool WaitsForStones(Tov_InvenHeroData hero) =>
            hero.Stone == stone && hero.Growth.CanBePromoted && Player.Amount(stone) < Company.Promotion(hero).Stones;

        double level = Company.Squad.Average(static hero => hero.level + 1);
        WeekDungeonInfo.Param dungeon = Data.GetWeekDungeonInfoData(quarry.dungeonId)!;
        int[] within = [.. Enumerable.Range(0, Tov_WeekDungeonManager.Difficulties).Where(difficulty =>
            dungeon.bossLevel[difficulty] <= level && Tov_WeekDungeonManager.TicketPrice(difficulty) <= Player.weekDungeonManager.battleCount)];

        // If even the easiest boss is above the heroes, they try that one. Of two difficulties that bring as much for a ticket, the easier one counts.
        return Company.Favourites.Any(WaitsForStones)
            ? within.DefaultIfEmpty().MaxBy(difficulty => (float)dungeon.rewardCount[difficulty] / Tov_WeekDungeonManager.TicketPrice(difficulty))
            : within.LastOrDefault();
    }
}
