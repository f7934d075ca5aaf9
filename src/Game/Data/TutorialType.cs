namespace Hollin.TovRPG;

/// <summary>Steps of the main guide, sheets of the guides' lines, and from 16 on one flag for each mode that was introduced.</summary>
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
