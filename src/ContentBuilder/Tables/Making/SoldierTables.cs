using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of soldiers by level. A soldier of level 20 is as strong as stage 20 wants it.</summary>
internal static class SoldierTables
{
    /// <summary>How many kinds of soldiers the player could make in a battle. No battle allows that at present.</summary>
    private const int KindsToProduce = 3;

    public static void Make(GameDesign design, GameTables tables)
    {
        foreach (SoldierRow kind in design.Soldiers.Where(static kind => kind.fightsLike == Tov_MapUnitPoint.MapUnitType.Hero))
        {
            design.Reader.Problem($"{design.Reader.Place(kind)}: fightsLike must be sword, spear, archer, healer, drum or flag");
        }

        // The first sheets are found by the way to fight, so a missing one would move all that follow.
        foreach (Tov_MapUnitPoint.MapUnitType missing in Enum.GetValues<Tov_MapUnitPoint.MapUnitType>()
            .Except([Tov_MapUnitPoint.MapUnitType.Hero, .. design.Soldiers.Select(static kind => kind.fightsLike)]))
        {
            design.Reader.Problem($"{GameDesign.Folder}/soldiers.csv(1): no soldier fights like '{missing}'");
        }

        foreach (SoldierRow second in design.Soldiers.GroupBy(static kind => kind.letter).SelectMany(static same => same.Skip(1)))
        {
            design.Reader.Problem($"{design.Reader.Place(second)}: the letter {second.letter} stands for another soldier already");
        }

        // A sheet for each kind of soldier, with a row for each level. The game looks rows up by their level, so there is one for level 0.
        IEnumerable<int> levels = Enumerable.Range(0, Balance.SoldierLevels + 1);
        tables.Add<SoldierUpData, SoldierUpData.Param>([.. design.Soldiers.Select(kind =>
            levels.Select(level => design.Reader.WithPlaceOf(kind, Soldier(design, kind, level))))]);
        tables.Add<SoldierProductData, SoldierProductData.Param>(levels.Select(Production));
    }

    /// <summary>What a new soldier of a level would cost, and the seconds until it came. All kinds are alike.</summary>
    private static SoldierProductData.Param Production(int level) => new()
    {
        level = level,
        cost = [.. Enumerable.Repeat(20 + (5 * level), KindsToProduce)],
        time = [.. Enumerable.Repeat(5f, KindsToProduce)],
    };

    /// <summary>The strength of a soldier's level: that of the stage with this number, and steady growth after the last stage.</summary>
    public static float Strength(GameDesign design, int level)
    {
        int stage = Math.Clamp(level, 1, design.Stages.Count);
        return design.Stages[stage - 1].strength * MathF.Pow(Balance.SoldierGrowth, Math.Max(0, level - stage));
    }

    /// <summary>Whether a soldier is a drummer or a flag-bearer. Their attack says by which part they help others, so it never grows.</summary>
    public static bool Helps(SoldierRow kind) => kind.fightsLike is Tov_MapUnitPoint.MapUnitType.Drum or Tov_MapUnitPoint.MapUnitType.Flag;

    private static SoldierUpData.Param Soldier(GameDesign design, SoldierRow kind, int level)
    {
        // The soldier's template has the numbers of the first stage, so the table only has what is added to them.
        (float attack, float health) = Balance.Soldier(kind, Strength(design, level));
        (float ownAttack, float ownHealth) = Balance.Soldier(kind, Strength(design, level: 1));
        return new SoldierUpData.Param
        {
            level = level,

            // The places of the three values in Tov_UserSoldierData.optionValue, counted from 1.
            option = [1, 2, 4],
            value = [Helps(kind) ? 0 : (int)MathF.Round(attack - ownAttack), (int)MathF.Round(health - ownHealth), kind.id],
        };
    }
}
