namespace Hollin.TovRPG;

/// <summary>
/// What the player has seen of the tutorial. The server keeps it as one number, the tutorial word: a step of the main guide, which is 1, 2 or 15, a flag for
/// each mode that was introduced, and above them the last stage whose story was told. The numbers below 16 also name the guides, and their sheets in
/// <see cref="TutorialDialog"/>.
/// </summary>
public enum TutorialType
{
    /// <summary>Only the sheet with the lines of the opening has this number. New accounts begin with the next step.</summary>
    MainStory = 0,

    /// <summary>The main guide leads the player into the first battle of the campaign.</summary>
    Guide_1 = 1,

    /// <summary>That battle has begun. The main guide ends when the player comes back from it.</summary>
    Guide_2 = 2,

    /// <summary>Reserved: nobody is at this step, and its sheet is empty.</summary>
    Guide_End = 3,

    // The guides to single modes, which are no steps of the main one. Only those to the arena and to the dungeons of the week begin by themselves.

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

    /// <summary>The main guide leads a player whose step isn't above this one. Nobody is at this step itself.</summary>
    Stage = 14,

    /// <summary>The step of a player who has finished the main guide.</summary>
    End = 15,

    // The flags of the modes that were introduced.
    pvp_End = 16,
    WeekDungeon_End = 32,
    Guild_End = 64,

    /// <summary>The flag of the expeditions.</summary>
    Explore_End = 128,
    Tower_End = 256,
}
