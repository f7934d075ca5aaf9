using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the table of the airship's lanterns.</summary>
internal static class AirshipTable
{
    /// <summary>There is a lantern for each element, which makes the heroes of that element stronger.</summary>
    private const int Lanterns = 4;

    public static void Make(GameDesign design, GameTables tables)
    {
        foreach (FlyShipSkillData.Param level in design.Airship)
        {
            // The text with the name of what the level raises, attack or health. Equipment uses it too.
            level.name = level.RaisesAttack ? "option_1" : "option_2";
        }

        // The lanterns of all elements grow alike.
        tables.Add<FlyShipSkillData, FlyShipSkillData.Param>([.. Enumerable.Repeat(design.Airship, Lanterns)]);
    }
}
