namespace Hollin.TovRPG;

/// <summary>
/// Two things in one list. The numbers up to 15 are the steps of the main guide and the sheets of <see cref="TutorialDialog"/>. From 16 on each is a flag
/// for a mode that was introduced to the player. A step and some flags add up to the tutorial word, which the server keeps.
/// </summary>
public enum TutorialType
{
    MainStory = 0,
    Guide_1 = 1,
    Guide_2 = 2,
    Guide_End = 3,
    seven = 4,
    Pvp = 5,
    WeekDungeon = 6,
    Guild = 7,
    Treasure = 8,
    Soldier = 9,
    PowerTest = 10,
    tower_1 = 11,
    tower_2 = 12,
    tower_3 = 13,
    Stage = 14,
    End = 15,
    pvp_End = 16,
    WeekDungeon_End = 32,
    Guild_End = 64,
    Explore_End = 128,
    Tower_End = 256,
}
