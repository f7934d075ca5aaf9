using Hollin.TovRPG;

namespace Bench.Promises;

/// <summary>What the texts of skills say happens in a fight.</summary>
internal static class Told
{
    /// <summary>
    /// Words for conditions, or their beginnings. Some only say that a number rises, such as the attack speed. They stand for the condition that raises it.
    /// </summary>
    private static readonly (string Word, Tov_Condition Condition)[] Words =
    [
        ("hit harder and faster", Tov_Condition.AtkUp),
        ("hit harder and faster", Tov_Condition.AgilityUp),
        ("attack speed", Tov_Condition.AgilityUp),
        ("attacks much faster", Tov_Condition.AgilityUp),
        ("Dodges more", Tov_Condition.Evasion),
        ("stun", Tov_Condition.Fainting),
        ("freez", Tov_Condition.Freezing),
        ("shock", Tov_Condition.Shock),
        ("silence", Tov_Condition.Silence),
        ("miss", Tov_Condition.Miss),
        ("slow", Tov_Condition.Slow),
        ("poison", Tov_Condition.Poison),
        ("bleed", Tov_Condition.Blood),
        ("all damage", Tov_Condition.Invincible),
        ("no damage", Tov_Condition.Invincible),
    ];

    /// <summary>Words for what a blow does with its target.</summary>
    private static readonly (string Word, Tov_HitType Push)[] Pushes =
    [
        ("knocks them back", Tov_HitType.Knockback),
        ("launches them", Tov_HitType.JumpUp),
        ("blows them away", Tov_HitType.Flyback),
        ("pulls them in", Tov_HitType.Pull),
    ];

    /// <summary>How often a skill says that it hits, from 2 on.</summary>
    private static readonly string[] Times = ["twice", "three times", "four times", "five times", "six times"];

    /// <summary>What an active skill does. The second line of its text only tells what it looks like.</summary>
    public static string Skill(int id) => Tov_Language.STR_Data($"skill_{id}_text").Split('\n')[0];

    /// <summary>The conditions that a text names.</summary>
    public static IEnumerable<Tov_Condition> ConditionsIn(string text) =>
        Words.Where(pair => text.Contains(pair.Word)).Select(static pair => pair.Condition);

    /// <summary>What a text says that the blows do with their targets.</summary>
    public static IEnumerable<Tov_HitType> PushesIn(string text) => Pushes.Where(pair => text.Contains(pair.Word)).Select(static pair => pair.Push);

    /// <summary>How many blows a text promises. One that names no number promises one.</summary>
    public static int BlowsIn(string text) => Array.FindIndex(Times, text.Contains) is var found and >= 0 ? found + 2 : 1;
}
