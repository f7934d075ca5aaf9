namespace ContentBuilder.Tables.Design;

/// <summary>
/// The fights of a dungeon. The lists down to the waves go by difficulty. Its boss and its rewards stand in <see cref="Hollin.TovRPG.WeekDungeonInfo"/>.
/// </summary>
public sealed class WeekDungeonRow
{
    public int id;

    /// <summary>How strong the enemies are, as <see cref="Balance"/> measures it.</summary>
    public float[] strength = [];

    /// <summary>Factors on the boss's health and attack.</summary>
    public float[] bossHealth = [];
    public float[] bossAttack = [];

    /// <summary>Further damage that the boss takes from the element that beats its own, as a part of what other elements do: 0.5 adds half of that.</summary>
    public float[] weakness = [];

    /// <summary>Who stands beside the boss, written as in <see cref="StageRow.waves"/>.</summary>
    public string[] waves = [];

    /// <summary>Who joins the boss, written in the same way, and at which parts of its health. This is the same in every difficulty.</summary>
    public string[] reinforcements = [];
    public float[] atBossHealth = [];
}
