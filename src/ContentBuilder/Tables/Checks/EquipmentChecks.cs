using Hollin.TovRPG;
using Item = Hollin.TovRPG.Tov_Property;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of equipment, items and the inventory, and those of combining, for heroes too.</summary>
internal sealed class EquipmentChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int EquipmentLevels = 10;

    /// <summary>The number of rarities that have a gauge for combining: D, C, B and A.</summary>
    private const int Gauges = 4;

    /// <summary>The options of a piece: first the base ones, and then the extra ones.</summary>
    private const int BaseOptions = Tov_InvenEquipData.BaseOptions, ExtraOptions = Tov_InvenEquipData.ExtraOptions;

    /// <summary>The ids of items that the game's code names: money, tickets, materials, boxes, coupons, and what festivals collect.</summary>
    private static readonly int[] WantedItems =
    [
        .. From(Item.GoldCoin, Item.Ticket),
        .. From(Item.RandomHero11, Item.Heart),
        .. From(Item.RandomUpgrade, Item.UserEXP),
        .. From(Item.GuildPoint, Item.Rice),
        .. From(Item.Upgrade_1, Item.Promotion_5),
        .. From(Item.TreasureUP_Stone, Item.Equip_Material_4),
        .. From(Item.HeroCoupon_0, Item.HeroPremiumOtherCoupon),
        .. From(Item.EquipCoupon_CB, Item.EquipRing_AS),
        ItemData.PaperLantern,
    ];

    /// <summary>The ids from one item to another.</summary>
    private static IEnumerable<int> From(Item first, Item last) => Enumerable.Range((int)first, last - first + 1);

    protected override void Check()
    {
        Pieces();
        Upgrades();
        Combining();
        Items();
    }

    private void Pieces()
    {
        List<TreasureData.Param> pieces = Tables.Get<TreasureData>().Rows();
        Unique(pieces, static piece => piece.id);
        foreach (TreasureData.Param piece in pieces)
        {
            Must(piece.type is >= 1 and <= 4 && piece.grade is >= 0 and < EquipmentGrades, piece, "type is 1 to 4, grade 0 to 5");
            Must(
                piece.option.Length == BaseOptions + ExtraOptions && piece.defaultvalue.Length == BaseOptions && piece.levelPlus.Length == BaseOptions,
                piece,
                "option has seven entries, defaultvalue and levelPlus two");
            int extra = piece.option.Skip(BaseOptions).TakeWhile(static option => option != 0).Count();
            Must(
                extra > 0 && piece.option.Skip(BaseOptions + extra).All(static option => option == 0),
                piece,
                "a piece needs an extra option to be raised, and none stands after a gap");
            Must(!piece.option.Contains((int)EquipOption.Lifesteal), piece, "no piece has option 13, since its skill heals nothing");
        }

        Unique(Tables.Get<TreasureOption>().Rows(), static option => option.id);
    }

    private void Upgrades()
    {
        List<TreasureUp.Param> grades = Tables.Get<TreasureUp>().Rows();
        MustHave<TreasureUp>(grades.Count == EquipmentGrades, "has a row for each grade");
        CountsUp(grades, static row => row.grade, from: 0);
        foreach (TreasureUp.Param grade in grades)
        {
            Must(
                new[] { grade.point, grade.levelPoint, grade.levelCost }.All(static list => list.Length == EquipmentLevels + 1),
                grade,
                "lists go by level, 0 to 10");
        }
    }

    /// <summary>Checks the gauges that make a better hero or piece of equipment sure after some attempts to combine lower ones.</summary>
    private void Combining()
    {
        List<HeroCompositionData.Param> heroes = Tables.Get<HeroCompositionData>().Rows();
        MustHave<HeroCompositionData>(heroes.Count == Gauges, "has a row for each rarity from D to A");
        CountsUp(heroes, static row => row.worth, from: 0);
        heroes.ForEach(row => Must(row.maxmileage > 0, row, "a gauge has a length"));

        List<TreasureCompositionData.Param> equipment = Tables.Get<TreasureCompositionData>().Rows();
        MustHave<TreasureCompositionData>(equipment.Count == Gauges, "has a row for each rarity from D to A");
        CountsUp(equipment, static row => row.worth, from: 0);
        equipment.ForEach(row => Must(row.maxmileage > 0, row, "a gauge has a length"));
    }

    private void Items()
    {
        List<ItemData.Param> items = Tables.Get<ItemData>().Rows();
        Unique(items, static item => item.itemId);
        foreach (int id in WantedItems)
        {
            MustHave<ItemData>(items.Exists(item => item.itemId == id), $"has item {id}");
        }

        foreach (InvenUpgradeInfoData.Sheet sheet in Tables.Get<InvenUpgradeInfoData>().sheets)
        {
            for (int i = 1; i < sheet.list.Count; i++)
            {
                Must(sheet.list[i].count > sheet.list[i - 1].count, sheet.list[i], "each step gives more room");
            }
        }
    }
}
