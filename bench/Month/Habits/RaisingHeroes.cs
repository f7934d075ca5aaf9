using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Gives the elixir to the favourites, those of the lowest level first, and promotes them when they have reached their highest level. Only a promotion for
/// which the guide asks may go to somebody else.
/// </summary>
internal sealed class RaisingHeroes(Visit visit) : Habit(visit)
{
    /// <summary>The experience that the player can buy, of which each point costs one elixir and one gold.</summary>
    private static int Budget => Math.Min(Player.Amount(Tov_Property.Upgrade_1), Player.gold);

    public override void Follow()
    {
        foreach ((Tov_InvenHeroData hero, int goal) in AffordableLevels(Company.Favourites))
        {
            if (CanPromote(hero) || goal > hero.level)
            {
                Raise(hero, goal);
            }
        }

        // If the guide asks for a promotion, the reserve who is nearest to one gets it.
        if (Wishes.Guide is { goal: GuideGoal.Count, counted: MissionEvent.HeroPromoted }
            && Company.Reserves.Where(static hero => hero.grade == 0).MinBy(static hero => hero.Growth.ExpToCap) is { } reserve
            && reserve.Growth.ExpToCap <= Budget)
        {
            // The highest level counts from 1, and goals count from 0.
            Raise(reserve, reserve.Growth.MaxLevel - 1);
        }
    }

    private static bool CanPromote(Tov_InvenHeroData hero)
    {
        (int stones, int gold) = Company.Promotion(hero);
        return hero.Growth.CanBePromoted && Player.Amount(hero.Stone) >= stones && Player.gold >= gold;
    }

    /// <summary>
    /// The levels to which the elixir at hand raises the heroes if it always goes to the lowest one. Heroes who can be promoted count as promoted.
    /// </summary>
    private static (Tov_InvenHeroData Hero, int Level)[] AffordableLevels(Tov_InvenHeroData[] heroes)
    {
        HeroGrowth[] plan = [.. heroes.Select(static hero => CanPromote(hero) ? hero.Growth with { Grade = hero.grade + 1 } : hero.Growth)];
        int left = Budget;
        while (true)
        {
            int lowest = Enumerable.Range(0, plan.Length).Where(hero => !plan[hero].IsAtCap).OrderBy(hero => plan[hero].Level).FirstOrDefault(-1);
            if (lowest < 0 || plan[lowest].ExpToNextLevel > left)
            {
                return [.. heroes.Zip(plan.Select(static growth => growth.Level))];
            }

            left -= plan[lowest].ExpToNextLevel;
            plan[lowest] = plan[lowest].Gain(plan[lowest].ExpToNextLevel);
        }
    }

    private void Raise(Tov_InvenHeroData hero, int goal)
    {
        Tov_HeroMenuInfoUI page = Ways.ToHero(hero);

        // On the way there the heroes were loaded anew, so only the page's own record shows how this one grows.
        hero = page.selectHero;
        while (CanPromote(hero) || (hero.level < goal && !hero.Growth.IsAtCap && hero.Growth.ExpToNextLevel <= Budget))
        {
            if (hero.Growth.IsAtCap)
            {
                Hands.Tap("promote");
                Hands.Confirm<Tov_Popup_GradeUpConfirm>();
            }
            else
            {
                // "Max" spends all that there is, so it serves only when that doesn't lead beyond the goal.
                bool spendsAll = hero.Growth.Gain(Budget).Level <= goal;
                Hands.TapUntil("max", () => page.levelUpPanel.maxLevelToggle.IsChecked == spendsAll);
                Hands.Tap("levelUp");
            }

            Hands.Await("the hero to grow", () => !page.IsGrowing);
        }
    }
}
