using System.Collections;
using System.Xml.Linq;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>
/// Writes the template of an active skill: the skill itself, an object for each of its effects, and for summons the points on which they stand.
/// </summary>
/// <param name="row">Its design. If that says something unknown, writing fails with a FormatException.</param>
/// <param name="scene">What is seen and heard.</param>
/// <param name="cues">The scene's cues as they stand in the template; null for none.</param>
internal sealed class ActiveSkillTemplate(ActiveSkillRow row, SkillScene scene, XElement? cues)
{
    /// <summary>The y of the field's middle, where summons stand.</summary>
    private const float Lane = -2.3f;

    private readonly bool isOwn = row.side switch
    {
        "own" => true,
        "enemy" => false,
        _ => throw new FormatException($"there is no side \"{row.side}\""),
    };

    private readonly SkillStrike[] strikes = SkillStrike.Of(row);

    /// <summary>The name of the shot or the summon that the skill brings along.</summary>
    public string Weapon => $"{row.id}-weapon";

    /// <summary>The effects of each strike, or those of a skill without strikes.</summary>
    private IEnumerable<string> EffectTexts =>
        strikes.Length > 0 ? strikes.Select(static strike => strike.Effects)
        : row.effects.Length > 0 ? [row.effects]
        : [];

    /// <summary>Writes the skill's template.</summary>
    public string Write()
    {
        var effects = new EffectWords(EffectTexts);

        // The cool-down is the same in every grade.
        IEnumerable<float> coolDowns = row.value.Select(_ => row.coolDown);
        XElement skill = Shape();
        skill.Add(
            new XAttribute("id", row.id),
            new XAttribute("type", Tov_SkillType.ActiveSkill),
            new XAttribute("targetSide", isOwn ? Tov_SideLayer.Player : Tov_SideLayer.Enemy),
            new XAttribute("skillName", $"skill_{row.id}"),
            new XAttribute("explain", $"skill_{row.id}_text"),
            new XAttribute("activetype", row.shape),
            new XAttribute("skillValue", List(row.value)),
            new XAttribute("coolTime", List(coolDowns)),
            new XAttribute("activeEffect", List(effects.Kinds.Select(static kind => $"#{kind}"))),
            cues);
        if (row.shape == "Single")
        {
            skill.Add(new XElement("effectList", effects.KindsByStrike.Select(static kinds =>
                new XElement("strike", new XAttribute("effectType", List(kinds))))));
        }

        return new XElement("object",
            skill,
            effects.Kinds.Select(kind => new XElement("object", new XAttribute("id", kind),
                new XElement(ClassOf(kind),
                    new XAttribute("effecttype", kind),
                    new XAttribute("effectValue", List(effects.Values(kind)))))),
            row.placement == "points"
                ? new XElement("object", new XAttribute("name", "Point"),
                    row.points.Select(static x => new XElement("object", new XAttribute("at", FormattableString.Invariant($"{x} {Lane}")))))
                : null).ToString();
    }

    /// <summary>The template of what the skill shoots or summons, or null.</summary>
    public string? WriteWeapon() => row.shape switch
    {
        "Range" => Use(row.projectile),

        // While the time "gate" lasts, a second hit on the same unit doesn't count.
        "Summon" => Use(row.summon, new XAttribute("gate", row.skillTimer), new XAttribute("width", row.summonWidth)),
        _ => null,
    };

    /// <summary>The component of the skill, with what only its shape needs.</summary>
    private XElement Shape() => row.shape switch
    {
        "Single" => new XElement(nameof(Tov_ActiveSkill_Single),
            new XAttribute("strikeCount", strikes.Length),
            new XAttribute("rangeStart", List(strikes.Select(static strike => strike.Start))),
            new XAttribute("range", List(strikes.Select(static strike => strike.Width)))),
        "Total" => new XElement(nameof(Tov_ActiveSkill_Total)),
        "Range" when row.shots <= 0 || row.delay <= 0 => throw new FormatException("a skill of the shape Range needs shots and a delay between them"),
        "Range" => new XElement(nameof(Tov_ActiveSkill_Range),
            new XAttribute("projectile", $"skill/{Weapon}"),
            new XAttribute("delay", row.delay)),
        "Summon" => Summons(),
        "Transform" => new XElement(nameof(Tov_ActiveSkill_Transform),
            new XAttribute("transformName", scene.model),
            new XElement("status", row.transform.Select(Factor))),
        _ => throw new FormatException($"there is no shape \"{row.shape}\""),
    };

    private XElement Summons()
    {
        if (row.placement is not ("points" or "edge" or "continuous"))
        {
            throw new FormatException($"there is no placement \"{row.placement}\"");
        }

        if (row.placement == "points" && row.points.Length == 0)
        {
            throw new FormatException("the placement \"points\" needs points");
        }

        // The component takes a count of 0 for summons that keep coming.
        bool keepComing = row.placement == "continuous";
        if (keepComing ? row.summonCount != 0 : row.summonCount <= 0)
        {
            throw new FormatException("summonCount is 0 for the placement \"continuous\", and above 0 for the others");
        }

        return new XElement(nameof(Tov_ActiveSkill_Summon),
            new XAttribute("summonObject", $"skill/{Weapon}"),
            new XAttribute("summonCount", row.summonCount),
            new XAttribute("summonPoint", row.placement == "points" ? "yes" : "no"),

            // To the component, this is the time from one summon to the next.
            new XAttribute("attackSpeed", row.placementTime),

            // Summons that keep coming do so for this time. Of the others, those that go on shooting stay for it.
            new XAttribute(keepComing ? "skillTime" : "summonTime", row.summonTime));
    }

    /// <summary>The template of a shot or a summon: one of the common ones, with the skill's own look in it.</summary>
    private string Use(string weapon, params XAttribute[] values) => new XElement("use",
        new XAttribute("template", $"skill/{weapon}"),
        values,
        scene.weapon.Length == 0 ? null : new XElement("use", new XAttribute("template", $"effect/{scene.weapon}"))).ToString();

    /// <summary>A factor on one of the hero's numbers, written as "attack 1.55".</summary>
    private static XAttribute Factor(string text) => text.Split(' ') is [var number, var factor]
        ? new XAttribute(number, factor)
        : throw new FormatException($"\"{text}\" is not written as a number's name and a factor");

    /// <summary>The name of the class that does what an effect says.</summary>
    private static string ClassOf(Tov_SkillEffectType kind)
    {
        string name = $"{nameof(Tov_ActiveSkill_Effect)}_{kind}";
        return typeof(Tov_ActiveSkill_Effect).Assembly.GetType($"{typeof(Tov_ActiveSkill_Effect).Namespace}.{name}") != null
            ? name
            : throw new FormatException($"nothing does \"{kind}\"");
    }

    private static string List(IEnumerable values) =>
        string.Join('|', values.Cast<object>().Select(static value => FormattableString.Invariant($"{value}")));
}
