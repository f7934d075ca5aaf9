using System.Globalization;
using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Playtest;
using Stagecraft;

namespace Bench.Promises;

/// <summary>Lets each passive skill act on each hero who has it, and compares what happens with its text.</summary>
internal static partial class PassiveRows
{
    /// <summary>The most seconds until a skill acts that acts every now and then.</summary>
    private const float Patience = 40;

    /// <summary>The greatest difference that frames make, in seconds.</summary>
    private const float Frames = 0.1f;

    /// <summary>The seconds in which a skill may repeat its condition, which are enough for several attacks.</summary>
    private const float Repeating = 6;

    /// <summary>The hero's friend, two heroes of whom one is the rival, and the rival's friend.</summary>
    private const int Friend = 2017, Archer = 3017, Fighter = 3011, OtherRival = 2003;

    /// <summary>Words for what happens because of a hit.</summary>
    private static readonly string[] Causes = ["when hit", "being hit", "takes less", "returns", "defeating"];

    public static IEnumerable<Promise> All()
    {
        Tov_Data tables = Tov_Data.Instance;
        foreach (int hero in tables.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id))
        {
            SkillInfo.Param own = tables.GetHeroSkillParam(hero)!;
            foreach (int id in (int[])[own.passiveSkillId, own.passive2SkillId])
            {
                // Heroes of lower ranks have an empty slot.
                if (tables.GetSkillParam(id, SkillData.Passive) is { } skill && skill.value.Max() > 0)
                {
                    string text = Tov_Language.STR_Data(skill.explain);
                    yield return new Promise($"passive {id} of {hero}", text, () => new PassiveTest(hero, skill, text).Fault());
                }
            }
        }
    }

    /// <param name="Id">The hero.</param>
    /// <param name="Skill">The skill.</param>
    /// <param name="Text">What the player is told.</param>
    private sealed record PassiveTest(int Id, SkillData.Param Skill, string Text)
    {
        private float Value => Skill.value[Bonus.Grade];

        /// <summary>Whether the skill's value is the chance that it acts.</summary>
        private bool IsByChance => Says("sometimes");

        public string? Fault()
        {
            using Sparring duel = Meet(Skill.id);
            Tov_Soldier_Hero hero = duel.Squad[0];
            SetScene(duel, hero);
            return (Told.ConditionsIn(Text).Any() ? ConditionFault(duel, hero) : EffectFault(duel, hero)) ?? CauseFault();
        }

        /// <summary>Begins a duel in which the hero has one passive skill, or none with the id 0. What comes by chance comes always.</summary>
        private Sparring Meet(int passive)
        {
            int rival = Says("ranged") ? Archer : Fighter;
            var duel = new Sparring(new DuelTrial([Id, Friend], [rival, OtherRival], Bonus.Level, Bonus.Grade) { Prepare = WearEvasion }, passive);
            if (IsByChance)
            {
                SkillOf(duel).skillValue = [1];
            }

            return duel;
        }

        private Tov_Skill SkillOf(Sparring duel) =>
            duel.Squad[0].skillMan!.skills.Single(slot => slot?.skillId == Skill.id)!.skillObject!.Get<Tov_Skill>()!;

        /// <summary>Gives the hero evasion, which no skill may take away.</summary>
        private static void WearEvasion(Tov_UserInfo player) => Sparring.Wear(player, EquipOption.Evasion, 0.2f);

        private bool Says(string words) => Text.Contains(words, StringComparison.OrdinalIgnoreCase);

        /// <summary>Brings about what the skill waits for.</summary>
        private void SetScene(Sparring duel, Tov_Soldier_Hero hero)
        {
            // Heroes spar at half their health, and half of that is below 30 %.
            duel.Health[hero] *= Says("below 30%") ? 0.5f : 1;
            if (Says("when hit") || Says("being hit") || Says("takes less") || Says("returns"))
            {
                duel.AllowAttacks(duel.Rivals);
            }
            else
            {
                duel.AllowAttacks(hero);
            }

            if (Says("using a skill"))
            {
                duel.AllowSkills(hero);
            }

            // The next hit kills.
            if (Says("defeating"))
            {
                duel.Health[duel.Rivals[0]] = 1;
            }
            else if (Says("defeated"))
            {
                duel.Run(1);
                (Says("ally") ? duel.Squad[1] : hero).GetDamage(2 * Sparring.FullHealth);
            }
        }

        /// <summary>Waits for the condition that the text names, and measures how long it lasts.</summary>
        private string? ConditionFault(Sparring duel, Tov_Soldier_Hero hero)
        {
            Tov_Condition condition = Told.ConditionsIn(Text).First();
            duel.Run(Patience, () => duel.ConditionSpans.Exists(span => span.Condition == condition));
            if (duel.ConditionSpans.Find(span => span.Condition == condition) is not { } span)
            {
                return $"{condition} never comes";
            }

            if (IsByChance)
            {
                SkillOf(duel).skillValue = [0];
            }
            else if (Says("being hit"))
            {
                duel.Run(3);
                duel.Calm(duel.Rivals);
            }

            duel.Run(10);

            // Each hit makes it last longer.
            float began = Says("being hit") ? duel.Hits.Last(hit => hit.Target == hero).Time : span.Begin;
            float lasted = span.Begin + span.Seconds - began;
            float promised = Seconds().Match(Text) is { Success: true } match ? float.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture) : Value;
            if (Math.Abs(lasted - promised) > Frames)
            {
                return FormattableString.Invariant($"{condition} lasts {lasted:0.0} seconds, not {promised:0.0}");
            }

            return Says("strikes") ? RepeatFault(duel, condition, promised) : null;
        }

        /// <summary>Lets several strikes bring the condition. The text must say if that adds up. Otherwise it ends as if there had only been the last strike.</summary>
        private string? RepeatFault(Sparring duel, Tov_Condition condition, float seconds)
        {
            int before = duel.ConditionSpans.Count;
            SkillOf(duel).skillValue = [1];
            duel.Run(Patience, () => duel.ConditionSpans.Skip(before).Any(span => span.Condition == condition));
            duel.Run(Repeating);
            float lastStrike = duel.Hits.Last(hit => hit.By == duel.Squad[0]).Time;
            SkillOf(duel).skillValue = [0];
            duel.Run(Patience);
            float end = duel.ConditionSpans.Skip(before).Where(span => span.Condition == condition).Max(static span => span.Begin + span.Seconds);
            bool addsUp = end - lastStrike > seconds + Frames;
            return addsUp == Says("add up")
                ? null
                : FormattableString.Invariant($"{condition} ends {end - lastStrike:0.0} seconds after the last of several strikes");
        }

        /// <summary>
        /// Checks skills that act because of a hit. It fights with active skills alone, once with the passive skill and once without. If
        /// the text speaks of basic attacks, both fights must be the same, and otherwise they mustn't.
        /// </summary>
        private string? CauseFault()
        {
            if (!Causes.Any(Says) || Says("basic") == (Cast(Skill.id) == Cast(0)))
            {
                return null;
            }

            return Says("basic") ? "a skill brings it about, too" : "no skill brings it about";
        }

        /// <summary>What happens in a fight in which everybody only casts.</summary>
        private (float Lost, float Returned, float Healed, int ConditionSpans) Cast(int passive)
        {
            using Sparring duel = Meet(passive);
            duel.Health[duel.Squad[0]] *= 0.5f;
            if (Says("defeating"))
            {
                duel.Health[duel.Rivals[0]] = 1;
            }

            duel.AllowSkills(duel.Everybody);
            duel.Run(Patience);
            return (duel.Hits.Sum(static hit => hit.Lost), duel.Hurt.Values.Sum(), duel.Healed.Values.Sum(), duel.ConditionSpans.Count);
        }

        /// <summary>Fights for a while, and compares the effect with the one that the text means.</summary>
        private string? EffectFault(Sparring duel, Tov_Soldier_Hero hero)
        {
            duel.Run(Patience);
            Tov_Soldier_Hero rival = duel.Rivals[0];
            (string what, float measured, float promised) = Text switch
            {
                _ when Says("double damage") => ("the hardest hit is worth", Hits(hero).Max(), 2),
                _ when Says("maximum health") => ("the hardest hit is worth", Hits(hero).Max(), 1 + (Value * Sparring.FullHealth / hero.status.attack)),
                _ when Says("harder") => ("the hardest hit is worth", Hits(hero).Max(), 1 + Value),
                _ when Says("less damage") => ("a rival's hit is worth", Hits(rival).Min(), 1 - Value),
                _ when Says("returns") => ("a hit returns", duel.Hurt.GetValueOrDefault(rival) / duel.Hits.Where(hit => hit.By == rival).Sum(static hit => hit.Damage), Value),
                _ => ("", 0, 0),
            };
            if (promised > 0)
            {
                bool isKept = Math.Abs(measured - promised) <= 0.05f * promised;
                return isKept ? null : FormattableString.Invariant($"{what} {measured:0.00} usual hits, not {promised:0.00}");
            }

            bool acts = Text switch
            {
                _ when Says("squad") => duel.Squad.All(duel.Healed.ContainsKey),
                _ when Says("restores") => duel.Healed.ContainsKey(hero),
                _ when Says("charge") || Says("cooldown") => duel.Charged[hero] > 0.5f,
                _ when Says("near the target") || Says("lightning") => duel.Rivals.Any(duel.Hurt.ContainsKey),
                _ when Says("back up") || Says("revives") => duel.Squad.All(static friend => friend.Exists() && !friend.isDead),
                _ => throw new FormatException("the bench doesn't know how that shows in a fight"),
            };
            return acts ? null : "nothing happens";

            // The damage of a fighter's normal hits, as multiples of its attack.
            IEnumerable<float> Hits(Tov_Soldier_Hero by) =>
                duel.Hits.Where(hit => hit.By == by && !hit.IsCritical).Select(hit => hit.Damage / by.status.attack).DefaultIfEmpty(0);
        }
    }

    [GeneratedRegex(@"for (\d+) seconds")]
    private static partial Regex Seconds();
}
