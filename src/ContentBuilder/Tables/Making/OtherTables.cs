using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the collection books and of the airship.</summary>
internal static class OtherTables
{
    /// <summary>The airship has a lantern for each element, which makes the heroes of that element stronger.</summary>
    private const int Lanterns = 4;

    public static void Make(GameDesign design, GameTables tables)
    {
        tables.Add<CollectionBookData, CollectionBookData.Param>(
            design.MakeRows(design.Heroes, hero => Entry(design, hero)),
            design.MakeRows(tables.Get<TreasureData>().Rows(), piece => Entry(design, piece)));

        foreach (FlyShipSkillData.Param level in design.Airship)
        {
            // The text with the name of what the level raises, attack or health. Equipment uses it too.
            level.name = level.option == 1 ? "option_1" : "option_2";
        }

        // The lanterns of all elements grow alike.
        tables.Add<FlyShipSkillData, FlyShipSkillData.Param>([.. Enumerable.Repeat(design.Airship, Lanterns)]);
    }

    /// <summary>A hero's entry in the collection.</summary>
    private static CollectionBookData.Param Entry(GameDesign design, HeroRow hero) => new()
    {
        id = hero.id,
        name = $"hero_{hero.id}",
        worth = design.WorthOf(hero),
        rewardtype = (int)Tov_Property.Upgrade_1,
        rewardcount = design.Rarities[design.WorthOf(hero)].bookElixir,
        explain = $"hero_{hero.id}_text",
    };

    /// <summary>The entry of a piece of equipment in the collection.</summary>
    private static CollectionBookData.Param Entry(GameDesign design, TreasureData.Param piece) => new()
    {
        id = piece.id,
        name = piece.name,
        worth = piece.grade,
        rewardtype = (int)Tov_Property.GoldCoin,
        rewardcount = design.EquipmentBook.Find(row => row.grade == piece.grade)?.gold ?? 0,

        // All grades of a kind share a text: 10302 is the third grade of 10002.
        explain = $"equip_{piece.id - (piece.grade * 100)}_text",
    };
}
