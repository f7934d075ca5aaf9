using Hollin.TovRPG;
using Playtest;

namespace Bench.Promises;

/// <summary>
/// Shows in fights what the numbers do that equipment, old friends and leaders raise. A hero fights once without an option, and once with much of it, spread
/// over four pieces of equipment.
/// </summary>
internal static class OptionRows
{
    /// <summary>The seconds of a fight, in which heroes make some fifty attacks.</summary>
    private const float Duel = 60;

    /// <summary>The hero who wears the option, and a rival whose element has nothing to do with the hero's.</summary>
    private const int Hero = 1001, Rival = 2003;

    /// <summary>Rivals of the element that the hero's beats, and of the one that beats it.</summary>
    private const int Beaten = 4001, Beating = 3011;

    /// <summary>A rival who pushes hard.</summary>
    private const int Pusher = 1005;

    /// <summary>
    /// What each option changes. The first number is how much of it the hero wears, and the second the factor by which it should change what is measured.
    /// </summary>
    private static readonly OptionTest[] Tests =
    [
        new(EquipOption.Defence, 1, "the part that defence takes off a hit", 2, static duel => Taken(duel).Average(static hit => 1 - (hit.Lost / hit.Info.damage))),
        new(EquipOption.CriticalChance, 1, "the part of normal hits", 0, static duel => PlainBy(duel.Squad[0], duel).Average(static hit => hit.IsCritical ? 0f : 1)),
        new(EquipOption.Evasion, 1, "the part of hits that hurt", 0, static duel => PlainBy(duel.Rivals[0], duel).Average(static hit => hit.Lost > 0 ? 1f : 0)),
        new(EquipOption.SkillDamage, 0.5f, "a skill's blow", 1.5f, SkillBlow),
        new(EquipOption.Damage, 0.5f, "a hit", 1.5f, static duel => Given(duel).Average(static hit => hit.Lost)),
        new(EquipOption.Damage, 0.5f, "a skill's blow", 1, SkillBlow),
        new(EquipOption.DamageReduction, 0.5f, "a rival's hit", 0.5f, static duel => Taken(duel).Average(static hit => hit.Lost)),
        new(EquipOption.ElementDamage, 0.55f, "a hit", 1.5f, static duel => Given(duel).Average(static hit => hit.Lost), Beaten),
        new(EquipOption.ElementReduction, 0.55f, "a rival's hit", 0.5f, static duel => Taken(duel).Average(static hit => hit.Lost), Beating),
        new(EquipOption.Thorns, 0.5f, "a rival's hit together with what it gets back", 1.5f, static duel =>
            1 + (duel.Hurt.GetValueOrDefault(duel.Rivals[0]) / PlainBy(duel.Rivals[0], duel).Sum(static hit => hit.Damage))),
        new(EquipOption.Cooldown, 0.5f, "the time between two casts", 0.5f, TimeBetweenCasts),
        new(EquipOption.KnockbackResistance, 0.5f, "the longest push", 0.5f, static duel => Taken(duel).Max(static hit => hit.Push), Pusher),
    ];

    private static IEnumerable<int> Heroes => Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id);

    public static IEnumerable<Promise> All()
    {
        foreach (OptionTest test in Tests)
        {
            yield return new Promise($"option {(int)test.Option}", $"{Name(test.Option)} +{test.Amount:P0}", test.Fault);
        }

        foreach ((int i, Tov_AntiCondition resisted) in UnitNumber.Resistances.Index())
        {
            var option = EquipOption.FirstResistance + i;
            var condition = Enum.Parse<Tov_Condition>($"{resisted}");
            int rival = Heroes.First(hero => Told.ConditionsIn(SkillText(hero)).Contains(condition));
            var test = new OptionTest(option, 1, $"the number of times with {condition}", 0, duel => Times(duel, condition), rival);
            yield return new Promise($"option {(int)option}", $"{Name(option)} +100%", test.Fault);
        }
    }

    private static string SkillText(int hero) => Told.Skill(Tov_Data.Instance.GetHeroSkillParam(hero)!.activeSkill);

    private static int Times(Sparring duel, Tov_Condition condition) =>
        duel.ConditionSpans.Count(span => span.Hero == duel.Squad[0] && span.Condition == condition);

    private static string Name(EquipOption option) => Tov_Language.STR_Data($"option_{(int)option}");

    /// <summary>A hero's hits, but for those of its skill.</summary>
    private static IEnumerable<Hit> PlainBy(Tov_Soldier_Hero hero, Sparring duel) => duel.Hits.Where(hit => hit.By == hero && !hit.Info.skillDamage);

    /// <summary>The hero's own plain hits that are neither critical nor dodged.</summary>
    private static IEnumerable<Hit> Given(Sparring duel) => PlainBy(duel.Squad[0], duel).Where(static hit => !hit.IsCritical && hit.Lost > 0);

    /// <summary>The same of the rival's hits.</summary>
    private static IEnumerable<Hit> Taken(Sparring duel) => PlainBy(duel.Rivals[0], duel).Where(static hit => !hit.IsCritical && hit.Lost > 0);

    /// <summary>The health that a blow of the hero's skill takes.</summary>
    private static float SkillBlow(Sparring duel) => duel.Hits.Where(static hit => hit.Info.skillDamage).Average(static hit => hit.Lost);

    private static float TimeBetweenCasts(Sparring duel)
    {
        float[] casts = duel.CastsOf(duel.Squad[0]);
        return (casts[^1] - casts[0]) / (casts.Length - 1);
    }

    /// <summary>An option, and what it changes in a fight.</summary>
    /// <param name="Option">The option.</param>
    /// <param name="Amount">How much of it the hero wears.</param>
    /// <param name="What">What is measured.</param>
    /// <param name="Factor">The factor by which the option should change it.</param>
    /// <param name="Measure">Measures it after a fight.</param>
    /// <param name="Opponent">The hero's rival.</param>
    private sealed record OptionTest(EquipOption Option, float Amount, string What, float Factor, Func<Sparring, float> Measure, int Opponent = Rival)
    {
        public string? Fault()
        {
            float without = Fight(0), with = Fight(Amount);

            // The measures aren't exact: what a rival loses by thorns isn't told apart from a hit that lands in the same frame.
            return Math.Abs((with / without) - Factor) <= 0.05f
                ? null
                : FormattableString.Invariant($"{What} goes from {without:0.##} to {with:0.##}, which is {with / without:0.00} times as much, not {Factor:0.00}");
        }

        private float Fight(float amount)
        {
            using var duel = new Sparring(new DuelTrial([Hero], [Opponent], Bonus.Level, Bonus.Grade)
            {
                Prepare = player => Sparring.Wear(player, Option, amount),
            });
            duel.AllowAttacks(duel.Everybody);

            // Nothing reaches a hero who is casting, so only the one casts whose skill matters.
            duel.AllowSkills(Option >= EquipOption.FirstResistance ? duel.Rivals : duel.Squad);
            duel.Run(Duel);
            return Measure(duel);
        }
    }
}
