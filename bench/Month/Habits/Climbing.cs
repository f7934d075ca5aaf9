using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Uses the day's free plays in the Paper tower, and in an element tower until that tower's first mission is done. A defeat ends the climb, even if
/// plays are left.
/// </summary>
internal sealed class Climbing(Visit visit) : Habit(visit)
{
    /// <summary>
    /// The place in its list, counted from 0, of the continuing mission for the floors of the Paper tower. Those of the element towers follow it.
    /// </summary>
    private const int FloorsMission = 12;

    /// <summary>The least power with which a squad tries an element tower.</summary>
    private const int LeastPower = 6_000;

    /// <summary>The number of the Paper tower. The element towers follow it.</summary>
    private const int PaperTower = Tov_TopManager.NormalTower;

    public override GuidePlace Place => GuidePlace.Tower;

    public override int OpensAfter => UnlockStage.Tower;

    public override void Follow()
    {
        Tov_TowerSelectPage choice = Ways.FromWorld<Tov_TowerSelectPage>("tower");

        // The element towers have the numbers 1 to 4, so 0 means that there is none to climb.
        int elementTower = Enumerable.Range(1, 4).FirstOrDefault(tower => choice.btnSelect[tower].Interactable && IsWorthTrying(tower));
        Climb(PaperTower);
        if (elementTower > 0)
        {
            Climb(elementTower);
        }
    }

    private static Tov_InvenHeroData[] SquadFor(int tower) =>
        Company.Strongest(Company.All.Where(hero => tower == PaperTower || hero.element == tower - 1));

    /// <summary>Whether the player has a strong squad for an element tower, whose first mission isn't done yet.</summary>
    private static bool IsWorthTrying(int tower) => SquadFor(tower) is { Length: SquadRules.Size } squad
        && SquadRules.Power(squad) >= LeastPower
        && Player.missionManager.GetMissionData(MissionSheet.Continuing, FloorsMission + tower) is { level: 0 };

    private void Climb(int tower)
    {
        Ways.FromWorld<Tov_TowerSelectPage>("tower");
        Ways.Open<Tov_TopMenuUI>($"tower{tower}");
        Tov_TopManager towers = Player.topManager;
        if (!towers.Squad.Matches(SquadFor(tower)))
        {
            Ways.Arrange(Ways.Open<SquadEditor>("toFormation"), SquadFor(tower));
            Ways.Open<Tov_TowerMainPage>("confirm");
        }

        bool won = true;
        while (won && towers.TowerInfo().playCount > 0 && !towers.IsAtTop)
        {
            won = Fight("climb");
            Ways.Open<Tov_TowerMainPage>("tower");
        }

        Ways.ToLobby();
    }
}
