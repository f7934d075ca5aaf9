namespace Hollin.TovRPG;

/// <summary>
/// Knows which heroes could still join a squad or take somebody's place in it, and asks before a battle whose squad has empty places. Only some modes admit such
/// a squad. The others ask for five heroes, and say so themselves.
/// </summary>
public static class EmptyPlaces
{
    /// <summary>
    /// Starts a battle at once, or first points out the places that heroes could still take. A guide that leads the player isn't interrupted.
    /// </summary>
    public static void Check(PlayerSquad squad, Action start)
    {
        int fillable = Tov_TutorialManager.Instance.IsLeading ? 0 : Fillable(squad);
        if (fillable == 0)
        {
            start();
        }
        else
        {
            Popups.Confirm(Tov_Language.STR("value_squad_room", Format.Number(fillable)), "Text_start", start);
        }
    }

    /// <summary>Warns a player who leaves a squad with places that heroes could take. It is for squads that others may attack meanwhile.</summary>
    public static void Warn(PlayerSquad squad)
    {
        int fillable = Fillable(squad);
        if (fillable > 0)
        {
            Popups.Toast(Tov_Language.STR("value_squad_weak", Format.Number(fillable)));
        }
    }

    /// <summary>The number of a squad's empty places that heroes could take.</summary>
    public static int Fillable(PlayerSquad squad) => Fillable([.. squad.Heroes.Select(static hero => hero?.heroId ?? 0)]);

    /// <summary>
    /// Counts the empty places that heroes could take. Copies of the squad's heroes can't join, nor can heroes who are on an expedition or in prison.
    /// (Nobody is ever in prison.)
    /// </summary>
    /// <param name="squad">The ids of the heroes by slot. 0 is an empty one.</param>
    public static int Fillable(int[] squad) =>
        Math.Min(AtHome().Count(hero => !squad.Contains(hero.heroId)), squad.Count(static hero => hero == 0));

    /// <summary>The power of the five strongest heroes who could fight together.</summary>
    public static int BestPower() => SquadRules.Power(AtHome().Take(SquadRules.Size));

    /// <summary>The ids of the heroes outside a squad who could take the place of its weakest one without costing much power.</summary>
    /// <param name="squad">The ids of the heroes by slot. 0 is an empty one.</param>
    /// <param name="heroes">The heroes who may fight there, with those of the squad.</param>
    public static int[] Reserves(int[] squad, Tov_InvenHeroData[] heroes)
    {
        const float AsStrong = 0.9f;
        int weakest = heroes.Where(hero => squad.Contains(hero.heroId)).Select(static hero => hero.battlePoint).DefaultIfEmpty().Min();
        return [.. heroes.Where(hero => !squad.Contains(hero.heroId) && hero.battlePoint >= AsStrong * weakest).Select(static hero => hero.heroId)];
    }

    /// <summary>The heroes who could fight now, the strongest first. Of several copies the strongest counts.</summary>
    internal static IEnumerable<Tov_InvenHeroData> AtHome() => Tov_UserInfo.Instance.heroInven.GetItems()
        .Where(static hero => hero is { isExplore: false, isPrisoner: false })
        .OrderByDescending(static hero => hero.battlePoint)
        .DistinctBy(static hero => hero.heroId);
}
