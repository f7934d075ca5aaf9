namespace ContentBuilder.Tables.Design;

/// <summary>A stage of the campaign.</summary>
public sealed class StageRow
{
    public int stage;

    /// <summary>How strong the enemies are, as <see cref="Balance"/> measures it.</summary>
    public float strength;

    /// <summary>Factor on the strength of the enemy's captains and boss, by which this stage is tuned.</summary>
    public float heroes;

    /// <summary>Soldiers by letter, then captains: "SSPA+2013".</summary>
    public string[] waves = [];

    /// <summary>The id of the boss. Heroes can stand in as bosses too.</summary>
    public int boss;

    /// <summary>Whether the boss is one of the strongest.</summary>
    public bool bigBoss;

    /// <summary>Who comes with the boss, written like a wave.</summary>
    public string escorts = "";

    /// <summary>The level of the captains and the boss, from 1.</summary>
    public int level;

    /// <summary>Changes to the enemies' numbers, such as "soldier speed 0.8": whose, which number, and by which factor.</summary>
    public string[] rules = [];

    /// <summary>
    /// What the stage has beside its waves: "ware 101 x3" for three boxes or jars of that id, which the player can break, "cart 8" for a cart that 8 touches
    /// empty, "rabbit" for one that runs to and fro, "herald" for a last captain who introduces itself, "ambush 3" for three soldiers of the first wave who
    /// come later than the others, and "hazard 0.05 4 8" for a blow of the land, which takes a part of the health and comes every 4 to 8 seconds.
    /// </summary>
    public string[] surprises = [];

    /// <summary>The id of the hero whose face the map shows; 0 for none.</summary>
    public int marker;

    /// <summary>How many tickets a fight costs.</summary>
    public int ticket;

    /// <summary>The reward for the first victory.</summary>
    public int firstItem;
    public int firstCount;
}

/// <summary>How the land of a chapter looks and sounds.</summary>
public sealed class ChapterRow
{
    /// <summary>The chapter's number. It only tells people whose row this is, since the rows stand in the chapters' order.</summary>
    public int chapter;

    /// <summary>How the land looks: a theme of the stage kit.</summary>
    public string theme = "";

    /// <summary>The tune of its battles.</summary>
    public string music = "";

    /// <summary>The drums that a fight adds to the tune. Empty if the tune has its own.</summary>
    public string drums = "";

    /// <summary>A loop of its weather or people, if it has one.</summary>
    public string air = "";

    /// <summary>What its hazard sounds like when it strikes.</summary>
    public string hazard = "";
}
