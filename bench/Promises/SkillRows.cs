using ContentBuilder.Skills;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Playtest;

namespace Bench.Promises;

/// <summary>
/// Lets each hero and each boss cast its skill in a duel, and compares what happens with the skill's text and its design. The text says what happens, and
/// the design how strongly and how long.
/// </summary>
internal static class SkillRows
{
    /// <summary>The seconds of a duel, in which everybody can cast at least twice.</summary>
    private const float Duel = 60;

    /// <summary>The greatest difference that frames make, in seconds.</summary>
    private const float Frames = 0.1f;

    /// <summary>The most seconds from the beginning of a cast to the last hit of what it has summoned.</summary>
    private const float LongestSkill = 15;

    /// <summary>The least part of the enemies who are hit that must get all the blows that a skill's text names.</summary>
    private const float WithAllBlows = 0.5f;

    /// <summary>The heroes beside the caster, with one to spare in case the caster is among them, and the heroes on the other side.</summary>
    private static readonly int[] Friends = [2017, 2005, 3001, 1004, 4002], Targets = [1003, 1011, 2014, 3017, 4004];

    /// <summary>The hero who takes the place of a target that is the caster itself.</summary>
    private const int OtherTarget = 2010;

    public static IEnumerable<Promise> All()
    {
        var reader = new RowReader(Path.GetFullPath("../..", BenchStage.ContentFolder), static problem => throw new FormatException(problem));
        var design = new GameDesign(reader);
        foreach (HeroRow hero in design.Heroes)
        {
            yield return Make(hero.id, hero.activeSkill, asRival: false);
            yield return Make(hero.id, hero.activeSkill, asRival: true);
        }

        foreach (BossRow boss in design.Bosses)
        {
            yield return Make(boss.id, boss.activeSkill, asRival: true);
        }

        Promise Make(int hero, int skillId, bool asRival)
        {
            ActiveSkillRow skill = design.ActiveSkills.Find(row => row.id == skillId)!;
            string text = Told.Skill(skillId);
            return new Promise($"skill of {hero} {(asRival ? "as rival" : "in the squad")}", text, () => Fault(hero, skill, text, asRival));
        }
    }

    private static string? Fault(int id, ActiveSkillRow skill, string text, bool asRival)
    {
        // The caster stands in the middle.
        int[] others = [.. Friends.Where(friend => friend != id)];
        int[] squad = [.. others[..2], id, .. others[2..4]];
        int[] targets = [.. Targets.Select(target => target == id ? OtherTarget : target)];
        using var duel = new Sparring(new DuelTrial(asRival ? targets : squad, asRival ? squad : targets, Bonus.Level, Bonus.Grade));
        Tov_Soldier_Hero[] friends = asRival ? duel.Rivals : duel.Squad;
        Tov_Soldier_Hero caster = friends.Single(hero => hero.unit.id == id);
        duel.AllowAttacks(duel.Everybody);
        duel.AllowSkills(caster);
        duel.Run(Duel);
        float[] casts = duel.CastsOf(caster);
        if (casts.Length < 2)
        {
            return $"the hero casts {casts.Length} times in {Duel} seconds";
        }

        var words = new EffectWords(skill.shape == "Single" ? SkillStrike.Of(skill).Select(static strike => strike.Effects) : EffectsOf(skill));
        foreach (Tov_Condition condition in Told.ConditionsIn(text))
        {
            // On the caster's own side a condition lasts for the skill's value in seconds. On the enemies it lasts as long as the effect says.
            float seconds = skill.side == "own" ? skill.value[Bonus.Grade] : words.Values(Enum.Parse<Tov_SkillEffectType>($"{condition}")).Max();
            if (ConditionFault(duel, casts, condition, seconds, skill.shape) is { } fault)
            {
                return fault;
            }
        }

        if (text.StartsWith("Heals"))
        {
            // In healing the value is a percentage of the full health, which a friend gets every half second for as long as the effect says.
            float promised = casts.Length * skill.value[Bonus.Grade] / 100 * 2 * words.Values(Tov_SkillEffectType.Heal).Max() * Sparring.FullHealth;
            float least = friends.Min(friend => duel.Healed.GetValueOrDefault(friend));
            return least >= 0.95f * promised ? null : FormattableString.Invariant($"a friend gets {least:0}, not {promised:0}");
        }

        return skill.side == "enemy" ? HitFault(duel, caster, skill, text) : null;
    }

    /// <summary>Checks that a condition comes with each cast and lasts for the given seconds.</summary>
    private static string? ConditionFault(Sparring duel, float[] casts, Tov_Condition condition, float seconds, string shape)
    {
        ConditionSpan[] spans = [.. duel.ConditionSpans.Where(span => span.Condition == condition)];
        float longest = spans.Select(static span => span.Seconds).DefaultIfEmpty(0).Max();

        // Each of several shots or summons makes it last longer.
        bool isTooLong = shape is not ("Range" or "Summon") && longest > seconds + Frames;
        if (longest < seconds - Frames || isTooLong)
        {
            return FormattableString.Invariant($"{condition} lasts {longest:0.0} seconds, not {seconds:0.0}");
        }

        // The last cast may have come too late.
        float[] inVain = [.. casts[..^1].Where(cast => !spans.Any(span => span.Begin >= cast && span.Begin < cast + LongestSkill))];
        return inVain.Length == 0 ? null : FormattableString.Invariant($"{condition} doesn't come with the cast after {inVain[0]:0} seconds");
    }

    private static string? HitFault(Sparring duel, Tov_Soldier_Hero caster, ActiveSkillRow skill, string text)
    {
        Hit[] hits = [.. duel.Hits.Where(hit => hit.By == caster && hit.Info.skillDamage)];
        int blows = duel.CastsOf(caster).Max(cast =>
        {
            Hit[] ofCast = [.. hits.Where(hit => hit.Time >= cast && hit.Time < cast + LongestSkill)];

            // Each shot may hit another enemy.
            return skill.shape == "Range" ? ofCast.Length : duel.Everybody.Max(target => ofCast.Count(hit => hit.Target == target));
        });
        int promisedBlows = Told.BlowsIn(text);
        if (blows < promisedBlows)
        {
            return $"no enemy is hit more than {blows} times";
        }

        // Some blows reach further than others. Where many enemies get only a part of them, the text says "up to".
        int[] blowsEach = [.. hits.GroupBy(hit => (hit.Target, duel.CastsOf(caster).Last(cast => cast <= hit.Time))).Select(static group => group.Count())];
        float part = blowsEach.Count(count => count >= promisedBlows) / (float)blowsEach.Length;
        if (skill.shape == "Single" && part < WithAllBlows && !text.Contains("up to"))
        {
            return FormattableString.Invariant($"only {part:P0} of the enemies who are hit get all blows");
        }

        // Where much falls over a wide area, some enemies are hit again.
        bool namesOneBlow = promisedBlows == 1 && text.StartsWith("Hits") && !text.Contains("wide area");
        if (namesOneBlow && blows > 1)
        {
            return $"an enemy is hit {blows} times";
        }

        if (Told.PushesIn(text).Where(push => !hits.Any(hit => hit.Info.hitType == push)).ToArray() is [var missing, ..])
        {
            return $"there is no {missing}";
        }

        float promised = caster.status.attack * skill.value[Bonus.Grade];
        return hits.FirstOrDefault(hit => Math.Abs(hit.Damage - promised) > 0.01f * promised) is { } other
            ? FormattableString.Invariant($"a blow has {other.Damage:0} damage, not {promised:0}")
            : null;
    }

    private static string[] EffectsOf(ActiveSkillRow skill) => skill.effects.Length > 0 ? [skill.effects] : [];
}
