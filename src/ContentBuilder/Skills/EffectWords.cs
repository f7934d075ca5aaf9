using System.Globalization;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>
/// What a skill does at each of its strikes, read from texts such as "Knockback 0.6+Poison 4". In the skill's template each kind of effect is one
/// component, which has a value for each strike.
/// </summary>
internal sealed class EffectWords
{
    private readonly List<Dictionary<Tov_SkillEffectType, float>> strikes = [];

    /// <param name="texts">A text for each strike. One that can't be read fails with a FormatException.</param>
    public EffectWords(IEnumerable<string> texts)
    {
        foreach (string text in texts)
        {
            var strike = new Dictionary<Tov_SkillEffectType, float>();
            strikes.Add(strike);
            foreach (string[] word in text.Split('+').Select(static word => word.Trim().Split(' ')))
            {
                // TryParse also takes numbers, so the kind must be written as it is called.
                if (word.Length != 2
                    || !Enum.TryParse(word[0], out Tov_SkillEffectType kind)
                    || kind.ToString() != word[0]
                    || !float.TryParse(word[1], CultureInfo.InvariantCulture, out float value)
                    || !strike.TryAdd(kind, value))
                {
                    throw new FormatException($"\"{text}\" is not written as effects with their numbers");
                }
            }
        }
    }

    /// <summary>The kinds of effects, in the order in which they appear.</summary>
    public IEnumerable<Tov_SkillEffectType> Kinds => strikes.SelectMany(static strike => strike.Keys).Distinct();

    /// <summary>The kinds of effects of each strike.</summary>
    public IReadOnlyList<IEnumerable<Tov_SkillEffectType>> KindsByStrike => [.. strikes.Select(static strike => strike.Keys)];

    /// <summary>The value of one kind at each strike; 0 where a strike hasn't got it.</summary>
    public IEnumerable<float> Values(Tov_SkillEffectType kind) => strikes.Select(strike => strike.GetValueOrDefault(kind));
}
