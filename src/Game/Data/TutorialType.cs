namespace Hollin.TovRPG;

/// <summary>
/// Two things in one list. The numbers up to 15 are the guides and the sheets of <see cref="TutorialDialog"/>. The main guide is first, and the player's
/// step in it is one of these numbers too. From 16 on each is a flag for a mode that was introduced to the player. A step and some flags add up to the
/// tutorial word, which the server keeps.
/// </summary>
public enum TutorialType
{
    MainStory = 0,
    Guide_1 = 1,
    Guide_2 = 2,
    Guide_End = 3,

    // The guides to single modes. Only those to the arena and to the dungeons of the week begin by themselves at present.

    /// <summary>The guide to the heroes.</summary>
    seven = 4,
    Pvp = 5,
    WeekDungeon = 6,
    Guild = 7,
    Treasure = 8,
    Soldier = 9,

    /// <summary>The guide to the raid.</summary>
    PowerTest = 10,
    tower_1 = 11,
    tower_2 = 12,
    tower_3 = 13,

    /// <summary>The last step at which the main guide still leads the player.</summary>
    Stage = 14,

    /// <summary>The step of a player who has finished the main guide.</summary>
    End = 15,

    pvp_End = 16,
    WeekDungeon_End = 32,
    Guild_End = 64,
    Explore_End = 128,
    Tower_End = 256,
}
