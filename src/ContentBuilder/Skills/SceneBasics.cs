using ContentBuilder.Tables.Design;

namespace ContentBuilder.Skills;

/// <summary>
/// What all skills have in common, so that a player can read them: the hero gathers itself, the place is marked, blows land in the hero's colour,
/// and conditions have their own sounds. Written like the rows of the scenes, which add what makes each skill its own.
/// </summary>
/// <param name="row">The skill.</param>
/// <param name="element">The hero's, in small letters.</param>
/// <param name="blow">How the hero's blows look: cut, blunt or shot.</param>
internal sealed class SceneBasics(ActiveSkillRow row, string element, string blow)
{
    /// <summary>The seconds from a blow until its condition is heard.</summary>
    private const float Later = 0.1f;

    /// <summary>The sounds of the conditions, by the words of the skills' design.</summary>
    private static readonly Dictionary<string, string> ConditionSounds = new()
    {
        ["Fainting"] = "stun",
        ["Freezing"] = "frost",
        ["Shock"] = "shock",
        ["Poison"] = "poison",
        ["Silence"] = "silence",
        ["Slow"] = "slow",
        ["Blood"] = "bleed",
        ["Miss"] = "blind",
        ["Invincible"] = "ward",
        ["Heal"] = "heal",
    };

    private readonly SkillStrike[] strikes = SkillStrike.Of(row);

    /// <summary>How many strikes a scene can name. Whatever isn't of the shape "Single" has only "s0".</summary>
    public int Strikes => row.shape == "Single" ? strikes.Length : 1;

    /// <summary>
    /// What is seen, in the words of <see cref="SkillScene.looks"/>. "s0 hit-cut-fire hit,0.6 x0.5" shows the effect hit-cut-fire at the first strike, 0.6
    /// above the feet of everybody who is struck, and in half its size. "aim" is the moment in which the skill is announced, before the first strike.
    /// </summary>
    public IEnumerable<string> Looks()
    {
        yield return $"aim gather-{element}";
        switch (row.shape)
        {
            case "Single":
                // The mark lies in front of the hero, in the middle of the stretch that the first strike reaches.
                float middle = strikes[0].Start + (strikes[0].Width / 2);
                yield return FormattableString.Invariant($"aim+0.1 target-{element} {middle}");
                for (int i = 0; i < strikes.Length; i++)
                {
                    yield return $"s{i} hit-{blow}-{element} hit,0.6 x0.5";
                }

                break;
            case "Total":
                yield return row.effects.Contains("Heal") ? "0 heal hit x0.75" : "0 shield hit,0.5 x0.55";
                break;
            case "Range" or "Summon":
                // For these shapes "s0" means every hit.
                yield return $"s0 hit-{blow}-{element} hit,0.6 x0.5";
                break;
        }
    }

    /// <summary>
    /// What is heard, in the words of <see cref="SkillScene.sounds"/>. "s0+0.1 stun" plays the sound stun 0.1 seconds after the first strike. The conditions
    /// that shots and summons bring have no sound here.
    /// </summary>
    public IEnumerable<string> Sounds()
    {
        yield return "aim cut-in";
        yield return $"aim+0.5 {element}-cast";
        switch (row.shape)
        {
            case "Single":
                for (int i = 0; i < strikes.Length; i++)
                {
                    yield return $"s{i} {element}-hit";
                    foreach (string sound in Conditions(strikes[i].Effects))
                    {
                        yield return FormattableString.Invariant($"s{i}+{Later} {sound}");
                    }
                }

                break;
            case "Range":
                for (int i = 0; i < row.shots; i++)
                {
                    yield return FormattableString.Invariant($"{i * row.delay} {element}-shot");
                }

                break;
            case "Summon":
                yield return "0.2 summon";
                break;
            case "Transform":
                yield return "0 transform";
                break;
            default:
                foreach (string sound in Conditions(row.effects))
                {
                    yield return $"0 {sound}";
                }

                break;
        }
    }

    /// <summary>The sounds of the conditions that effects bring.</summary>
    private static IEnumerable<string> Conditions(string effects) =>
        ConditionSounds.Where(pair => effects.Contains(pair.Key)).Select(static pair => pair.Value);
}
