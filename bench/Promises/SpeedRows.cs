using Hollin.TovRPG;
using Playtest;

namespace Bench.Promises;

/// <summary>
/// Counts each hero's attacks on a rival: as usual, with a fifth less delay between them, and in the rage of those passive skills that
/// double the attack speed.
/// </summary>
internal static class SpeedRows
{
    /// <summary>The part by which equipment shortens the delay. With a fifth less there is time for a quarter more attacks.</summary>
    private const float Shorter = 0.2f;

    /// <summary>The part of the promised gain that must come at least. Some arrows of a rage only hit when it is over.</summary>
    private const float LeastGain = 0.6f;

    /// <summary>
    /// The seconds in which the attacks are counted. Heroes have two clips of an attack, and one of them may last so long that the next attack comes later. Which
    /// one is played is decided by chance, so whoever seems too slow is watched for longer. No duel lasts more than three minutes.
    /// </summary>
    private const float Duel = 60, LongDuel = 150;

    private const float Minute = 60;

    /// <summary>The usual rival, and the one whom that hero meets.</summary>
    private const int Rival = 2003, OtherRival = 1007;

    public static IEnumerable<Promise> All()
    {
        Tov_Data tables = Tov_Data.Instance;
        foreach (int hero in tables.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id))
        {
            yield return new Promise($"attack speed of {hero}", $"Attack speed +{Shorter:P0}", () => Fault(hero, 1 / (1 - Shorter), Shorter));
            SkillInfo.Param own = tables.GetHeroSkillParam(hero)!;
            foreach (int id in (int[])[own.passiveSkillId, own.passive2SkillId])
            {
                string text = tables.GetSkillParam(id, SkillData.Passive) is { } skill ? Tov_Language.STR_Data(skill.explain) : "";
                if (text.Contains("sometimes") && Told.ConditionsIn(text).Contains(Tov_Condition.AgilityUp))
                {
                    bool answersHits = text.Contains("When hit");
                    yield return new Promise($"attack speed of {hero} by {id}", text, () => Fault(hero, 2, shorter: 0, id, answersHits));
                }
            }
        }
    }

    private static string? Fault(int hero, float factor, float shorter, int rage = 0, bool answersHits = false) =>
        FaultIn(Duel, hero, factor, shorter, rage, answersHits) == null ? null : FaultIn(LongDuel, hero, factor, shorter, rage, answersHits);

    /// <summary>Compares the attacks of two duels, each of which lasts for some seconds.</summary>
    private static string? FaultIn(float seconds, int hero, float factor, float shorter, int rage, bool answersHits)
    {
        float usual = Attacks(seconds, hero, shorter: 0, rage: 0, answersHits), quick = Attacks(seconds, hero, shorter, rage, answersHits);
        if (float.IsNaN(quick))
        {
            return "the rage never comes";
        }

        if (quick / usual >= 1 + (LeastGain * (factor - 1)))
        {
            return null;
        }

        string often = FormattableString.Invariant($"{quick / usual:0.00} times as often, not {factor:0.00}");
        return $"the hero attacks {quick:0} times a minute instead of {usual:0}, which is {often}";
    }

    /// <summary>The hero's attacks in a minute or, with a rage, in a minute of that. It is NaN if the rage never came.</summary>
    /// <param name="answersHits">Whether the rage comes when the hero is hit, so that the rival must attack too.</param>
    private static float Attacks(float seconds, int id, float shorter, int rage, bool answersHits)
    {
        int rival = id == Rival ? OtherRival : Rival;
        void Prepare(Tov_UserInfo player) => Sparring.Wear(player, EquipOption.Agility, shorter);
        using var duel = new Sparring(new DuelTrial([id], [rival], Bonus.Level, Bonus.Grade) { Prepare = Prepare }, rage);
        Tov_Soldier_Hero hero = duel.Squad[0];
        foreach (Tov_SkillTable slot in hero.skillMan!.skills.OfType<Tov_SkillTable>().Where(slot => slot.skillId == rage))
        {
            // The rage begins anew whenever it can.
            slot.skillObject!.Get<Tov_Skill>()!.skillValue = [1];
        }

        // Nobody is pushed back, since the way to the rival would take time.
        foreach (Tov_Soldier_Hero fighter in duel.Everybody)
        {
            fighter.status.regKnockBack = 100;
        }

        duel.AllowAttacks(answersHits ? duel.Everybody : [hero]);

        // First they walk up to each other.
        duel.Run(10);
        duel.Hits.Clear();
        duel.ConditionSpans.Clear();
        duel.Run(seconds);
        Hit[] attacks = [.. duel.Hits.Where(hit => hit.By == hero)];
        if (rage == 0)
        {
            return attacks.Length * Minute / seconds;
        }

        ConditionSpan[] rages = [.. duel.ConditionSpans.Where(span => span.Hero == hero && span.Condition == Tov_Condition.AgilityUp)];
        int quick = attacks.Count(hit => rages.Any(span => hit.Time >= span.Begin && hit.Time < span.Begin + span.Seconds));
        return quick * Minute / rages.Sum(static span => span.Seconds);
    }
}
