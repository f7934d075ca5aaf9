namespace Hollin.TovRPG;

/// <summary>Who of the player's heroes can go on a chapter's expedition, and what keeps the others.</summary>
public static class ExpeditionChoice
{
    /// <summary>The number of heroes whom a sentence names at most. It counts the others.</summary>
    private const int MostNames = 2;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public static bool HasAnybody(ExploreData.Param expedition) => Player.heroInven.GetItems().Any(hero => Refusal(expedition, hero) == null);

    /// <summary>Why a hero can't go; null for one who can.</summary>
    public static string? Refusal(ExploreData.Param expedition, Tov_InvenHeroData hero)
    {
        if (hero.IsEquiped())
        {
            return Tov_Language.STR("value_map_expolation_in_squad");
        }

        Tov_ExploreInfo? elsewhere =
            Player.exploreManager.exploreInfos.Find(info => info.chapter != expedition.chapter && info.slot.Contains(hero.invenKey));
        if (elsewhere != null)
        {
            return Tov_Language.STR("value_map_expolation_elsewhere", ExpeditionLook.Name(elsewhere.chapter));
        }

        return IsAdmitted(expedition, hero) ? null : $"{Tov_Language.STR(MessageKey.HeroIsNotAdmitted)}\n{ExpeditionLook.Conditions(expedition)}";
    }

    /// <summary>
    /// Names some heroes who could go if they weren't in a squad. Those whom the campaign doesn't need come first, because players forget that another mode
    /// still has them. Without any, it says who is wanted.
    /// </summary>
    public static string Reserves(ExploreData.Param expedition)
    {
        Tov_InvenHeroData[] held =
        [
            .. Player.heroInven.GetItems()
                .Where(hero => Modes(hero).Any() && IsAdmitted(expedition, hero))
                // Unlike IsEquiped, this field is about the campaign's squad alone.
                .OrderBy(static hero => hero.isEquiped)
                .ThenByDescending(static hero => hero.battlePoint),
        ];
        if (held.Length == 0)
        {
            return ExpeditionLook.Conditions(expedition);
        }

        string names = string.Join(", ", held.Take(MostNames)
            .Select(static hero => Tov_Language.STR("value_explore_held_by", HeroPortrait.Name(hero.heroId), string.Join(", ", Modes(hero)))));
        return held.Length > MostNames
            ? Tov_Language.STR("value_explore_held_more", names, Format.Number(held.Length - MostNames))
            : Tov_Language.STR("value_explore_held", names);
    }

    /// <summary>The free heroes who can go, one of each, the weakest first: the others may be needed in a squad.</summary>
    public static IEnumerable<Tov_InvenHeroData> Free(ExploreData.Param expedition) => Player.heroInven.GetItems()
        .Where(hero => Refusal(expedition, hero) == null)
        .OrderBy(static hero => hero.battlePoint)
        .DistinctBy(static hero => hero.heroId);

    private static bool IsAdmitted(ExploreData.Param expedition, Tov_InvenHeroData hero) =>
        ExpeditionRules.Admits(expedition, Tov_Data.Instance.GetHeroParam(hero.heroId)!, hero.worth, hero.grade);

    /// <summary>The names of the modes in whose squads a hero stands. The last one is the expeditions, which have no squad.</summary>
    private static IEnumerable<string> Modes(Tov_InvenHeroData hero) => Tov_HeroInvenItem.Modes(hero).SkipLast(1).Index()
        .Where(static mode => mode.Item)
        .Select(static mode => Tov_Language.STR($"value_squad_mode_{mode.Index}"));
}
