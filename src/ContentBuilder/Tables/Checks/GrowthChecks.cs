/*
 * Tests hero levels, retirement items, troops, the starting room of the inventory and the heroes'
 * messages. Check runs these groups one after another; they share no state, so their order is
 * free, and each takes its tables from Tables.Get and passes conditions to Must for a row or
 * MustHave for a table. Levels measures other heroes and the promotion rows against the level
 * bands of the first hero, and then compares sets of hero ids between tables.
 */
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of levels, grades, overpower and troops.</summary>
internal sealed class GrowthChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    /// <summary>How many rarities, from the lowest on, must have something to leave when a hero retires.</summary>
    private const int RetiringRarities = HeroParting.LastRankToLeave + 1;

    /// <summary>The room that a new account has, in the order of the sheets.</summary>
    private static readonly int[] FirstRoom = [InvenUpgradeInfoData.FirstHeroRoom, InvenUpgradeInfoData.FirstEquipmentRoom];

    protected override void Check()
    {
        Levels();
        Retirement();
        Soldiers();
        Beginnings();
        foreach (HeroMessage.Param row in Tables.Get<HeroMessage>().sheets.SelectMany(static sheet => sheet.list))
        {
            Must(row.message.Length > 0, row, "everybody has something to say");
        }
    }

    /// <summary>Checks that lists which go by level band, grade or overpower have an entry wherever a hero can get.</summary>
    private void Levels()
    {
        List<CharacterData.Param> heroes = Tables.Get<CharacterData>().Rows();
        // Needs at least one hero, because the bands of the first row serve as the yardstick for
        // everything below.
        int[] bands = heroes[0].maxLevel;
        foreach (CharacterData.Param hero in heroes)
        {
            Must(hero.maxLevel.SequenceEqual(bands), hero, "all heroes share their level bands");
            float[][] lists = [hero.attack, hero.attackPlus, hero.health, hero.healthPlus, hero.defence, hero.defencePlus];
            Must(lists.All(list => list.Length == bands.Length), hero, "attack, health and defence have an entry for each level band");
            Must(hero.nation is >= 1 and <= Elements && hero.worth is >= 1 and <= HeroRarities, hero, "nation is 1 to 4, worth 1 to 6");
        }

        // SetEquals fails on a missing hero and on an unknown id alike, but ignores order and
        // repeated ids.
        HashSet<int> ids = [.. heroes.Select(static hero => hero.Id)];
        MustHave<SkillInfo>(ids.SetEquals(Tables.Get<SkillInfo>().Rows().Select(static row => row.characterId)), "has a row for each hero");
        MustHave<relationData>(ids.SetEquals(Tables.Get<relationData>().Rows().Select(static row => row.heroId)), "has a row for each hero");

        foreach (PromotionInfo.Param row in Tables.Get<PromotionInfo>().Rows())
        {
            Must(
                row.maxLevel.SequenceEqual(bands) && row.getExp.Length == bands.Length && row.maxExp.Length == bands.Length,
                row,
                "promotion has the level bands of the heroes");
            // Compares the list with its sorted self, so equal neighbours pass: 0, 100, 100 is
            // fine, while 0, 200, 100 sorts to 0, 100, 200 and fails.
            Must(row.maxExp.SequenceEqual(row.maxExp.Order()), row, "maxExp counts all experience from the first level on");
        }

        // Overpower is measured against the heroes of the collection book, not against all rows of
        // CharacterData as skills and relations are.
        HashSet<int> playable = [.. Tables.Get<CollectionBookData>().Rows(CollectionBookData.Heroes).Select(static row => row.id)];
        OverpowerData steps = Tables.Get<OverpowerData>();
        MustHave<OverpowerData>(steps.sheets.Count == OverpowerRules.LastStep, "has five steps");
        steps.sheets.ForEach(sheet => MustHave<OverpowerData>(playable.SetEquals(sheet.list.Select(static row => row.heroId)), "has every hero in each step"));
    }

    private void Retirement()
    {
        DecompositionData parts = Tables.Get<DecompositionData>();
        // More sheets than needed are allowed, and the loop below tests their rows too.
        MustHave<DecompositionData>(parts.sheets.Count >= RetiringRarities, "has a sheet for each rarity up to S");
        foreach (DecompositionData.Param row in parts.sheets.SelectMany(static sheet => sheet.list))
        {
            // The game reads the items up to the first 0, so nobody would get what stands behind it.
            bool endsWithOnlyZero = row.Item is [.. var items, 0] && !items.Contains(0);
            // The closing 0 needs a count as well: items 5, 7, 0 go with three counts. Items 5, 0,
            // 7, 0 fail for the inner 0, and an empty list fails for lack of an end.
            Must(row.Item.Length == row.count.Length && endsWithOnlyZero, row, "items have their counts, and 0 ends them");
        }
    }

    private void Soldiers()
    {
        SoldierUpData troops = Tables.Get<SoldierUpData>();
        foreach (SoldierUpData.Sheet troop in troops.sheets)
        {
            SoldierUpData.Param first = troop.list[0];
            // The first level stands for the whole troop, so a problem is reported at that row
            // even when a later level causes it.
            Must(
                troop.list.All(row => row.value.Length == 3 && row.UnitId == first.UnitId),
                first,
                "value has the attack, the health and the soldier's id, which is the same in all levels");
        }

        foreach ((string name, MapUnitPointData map) in Tables.OfKind<MapUnitPointData>())
        {
            map.param.ForEach(point => Must(point.maxLevel > point.minLevel, point, $"maxLevel is above minLevel on {name}"));
        }
    }

    /// <summary>Checks the rows at which a new account begins.</summary>
    private void Beginnings()
    {
        for (int i = 0; i < FirstRoom.Length; i++)
        {
            // The index picks both the sheet and the expected room, so FirstRoom must keep the
            // order of the sheets. Any row of the sheet may hold the value.
            MustHave<InvenUpgradeInfoData>(
                Tables.Get<InvenUpgradeInfoData>().Rows(i).Exists(row => row.count == FirstRoom[i]),
                $"begins with room for {FirstRoom[i]}");
        }
    }
}
