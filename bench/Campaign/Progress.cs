using ContentBuilder.Tables;
using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>
/// What a player who plays an hour a day has reached by a stage of the campaign. The stages' difficulty is set for it, so who changes a row has to
/// change stages too; see docs/balance.md.
/// </summary>
/// <param name="Level">The heroes' level, counted from 1.</param>
/// <param name="Equipment">The best grade of the equipment that they wear, counted from 0.</param>
/// <param name="Pieces">The number of a hero's four pieces that have this grade. The others are a grade lower, or missing if there is no lower one.</param>
/// <param name="Lanterns">The level of the airship's lanterns.</param>
internal sealed record Progress(float Level, int Equipment, int Pieces, float Lanterns)
{
    /// <summary>The player's progress at the last stage of each chapter.</summary>
    private static readonly Progress[] Chapters =
    [
        // Level, best grade, pieces of that grade, and lanterns.
        new(9, 0, 2, 7),
        new(17, 0, 4, 7),
        new(25, 0, 4, 10),
        new(33, 1, 2, 12),
        new(40, 1, 4, 15),
        new(44, 1, 4, 17),
        new(53, 2, 2, 19),
        new(62, 2, 4, 22),
        new(69, 2, 4, 25),
        new(77, 3, 2, 29),
        new(84, 3, 4, 31),
        new(98, 3, 4, 34),
        new(108, 4, 2, 37),
        new(122, 4, 4, 40),
        new(135, 4, 4, 42),
    ];

    /// <summary>The ids of heroes that players have by then, in three squads for each part of the campaign.</summary>
    private static readonly (int LastStage, int[][] Squads)[] Parts =
    [
        (24, [[2017, 1001, 3001, 2005, 1004], [1007, 4001, 2010, 1019, 3007], [2003, 1013, 1005, 4004, 3017]]),
        (48, [[2017, 4011, 3003, 2004, 2002], [3015, 1003, 1015, 1019, 1010], [2003, 2014, 3005, 2005, 3004]]),
        (84, [[2017, 2014, 1018, 2016, 2019], [4012, 3012, 4015, 3016, 4019], [3015, 1011, 4003, 2004, 4002]]),
        (120, [[2017, 2011, 4003, 4010, 1016], [3006, 3012, 1012, 3016, 1008], [4012, 2014, 4016, 2016, 2008]]),
    ];

    /// <summary>The squad's power for each point of the stage's strength.</summary>
    public float PowerPerStrength { get; private init; }

    /// <summary>The ids of the heroes that a new player is given.</summary>
    public static int[] FirstHeroes => [1001, 3001, 2005];

    public static int[][] Squads(int stage) => Parts.First(part => stage <= part.LastStage).Squads;

    /// <summary>The progress at a stage, counted from 1. Levels grow from stage to stage, but the equipment is that of the chapter's end all along.</summary>
    public static Progress At(int stage)
    {
        (int chapter, int place) = Math.DivRem(stage - 1, Tov_Data.StagesInChapter);
        Progress end = Chapters[chapter];
        Progress start = chapter > 0 ? Chapters[chapter - 1] : end with { Level = 1, Lanterns = 0 };
        float way = (place + 1f) / Tov_Data.StagesInChapter;
        return end with
        {
            Level = float.Lerp(start.Level, end.Level, way),
            Lanterns = float.Lerp(start.Lanterns, end.Lanterns, way),
            PowerPerStrength = Balance.CampaignPower(stage),
        };
    }
}
