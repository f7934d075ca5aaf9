using System.Globalization;
using System.Text.RegularExpressions;
using Hollin.TovRPG;

namespace Bench.Promises;

/// <summary>Reads what sentences such as "Ember heroes hit 14% harder." promise.</summary>
internal static partial class Sentence
{
    /// <summary>The words by which a number is known. Of several entries that fit a sentence the first one counts, so longer words stand before their parts.</summary>
    private static readonly (string Words, UnitNumber Number)[] Numbers =
    [
        ("skills hit harder", UnitNumber.SkillDamage),
        ("harder", UnitNumber.Attack),
        ("base attack", UnitNumber.Attack),
        ("more defence", UnitNumber.Defence),
        ("more health", UnitNumber.Health),
        ("base health", UnitNumber.Health),
        ("sooner", UnitNumber.Cooldown),
        ("dodge", UnitNumber.Evasion),
        ("critical", UnitNumber.CriticalChance),
        ("faster", UnitNumber.AttackSpeed),
    ];

    private static readonly (string Word, Predicate<Tov_Unit> Fits)[] Heroes =
    [
        ("Ember", static hero => hero.nation == Tov_Nation.CHU),
        ("Dawn", static hero => hero.nation == Tov_Nation.WEI),
        ("Tide", static hero => hero.nation == Tov_Nation.WU),
        ("Dusk", static hero => hero.nation == Tov_Nation.OTHER),
        ("Male", static hero => hero.gender == Tov_Gender.MALE),
        ("Female", static hero => hero.gender == Tov_Gender.FEMALE),
    ];

    /// <param name="text">The sentence.</param>
    /// <param name="value">The value in the sentence's row. Where the sentence names a percentage, that counts, unless it is only rounded.</param>
    public static Gift Read(string text, float value)
    {
        UnitNumber number = Numbers.FirstOrDefault(pair => text.Contains(pair.Words)).Number
            ?? throw new FormatException($"the bench doesn't know which number \"{text}\" means");
        if (Percentage().Match(text) is { Success: true } match)
        {
            float told = float.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture) / 100;
            value = Math.Abs(value - told) <= 0.005f ? value : told;
        }

        // Skill damage is 0 without gifts, so the value is added to it as it is.
        return new Gift(number, value, WhoIn(text), IsPart: number != UnitNumber.SkillDamage);
    }

    /// <summary>The heroes whom a text names by their element or their gender, or null if it names none.</summary>
    public static Predicate<Tov_Unit>? WhoIn(string text) => Heroes.FirstOrDefault(pair => text.Contains(pair.Word)).Fits;

    [GeneratedRegex(@"(\d+)%")]
    private static partial Regex Percentage();
}
