using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the table of the collection books, which have a sheet for heroes and one for equipment.</summary>
internal static class CollectionTable
{
    public static void Make(GameDesign design, GameTables tables) => tables.Add<CollectionBookData, CollectionBookData.Param>(
        design.MakeRows(design.Heroes, hero => Entry(design, hero)),
        design.MakeRows(tables.Get<TreasureData>().Rows(), piece => Entry(design, piece)));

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
        rewardcount = design.BookGoldOf(piece),

        // All grades of a kind share a text: 10302 is 10002 in grade 3.
        explain = $"equip_{piece.id - (piece.grade * 100)}_text",
    };
}
