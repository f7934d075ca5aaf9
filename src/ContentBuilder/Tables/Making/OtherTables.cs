using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the collection books and of the airship.</summary>
internal static class OtherTables
{
    private const int Lanterns = 4;

    public static void Make(GameDesign design, GameTables tables)
    {
        tables.Add<CollectionBookData, CollectionBookData.Param>(
            design.Heroes.Select(hero => design.Reader.MadeFrom(hero, new CollectionBookData.Param
            {
                id = hero.id,
                name = $"hero_{hero.id}",
                worth = design.WorthOf(hero),
                rewardtype = (int)Tov_Property.Upgrade_1,
                rewardcount = design.Rarities[design.WorthOf(hero)].bookElixir,
                explain = $"hero_{hero.id}_text",
            })),
            tables.Get<TreasureData>().Rows(0).Select(piece => design.Reader.MadeFrom(piece, new CollectionBookData.Param
            {
                id = piece.id,
                name = piece.name,
                worth = piece.grade,
                rewardtype = (int)Tov_Property.GoldCoin,
                rewardcount = design.EquipmentBook.Find(row => row.grade == piece.grade)?.gold ?? 0,

                // All grades of a kind share a text: 10302 is the third grade of 10002.
                explain = $"equip_{piece.id - (piece.grade * 100)}_text",
            })));

        // The lanterns of all elements grow alike. A level has the name of the statistic that it raises, which equipment uses too.
        tables.Add<FlyShipSkillData, FlyShipSkillData.Param>([.. Enumerable.Range(0, Lanterns).Select(_ => design.Airship.Select(step =>
        {
            step.name = step.option == 1 ? "option_1" : "option_2";
            return step;
        }))]);
    }
}
