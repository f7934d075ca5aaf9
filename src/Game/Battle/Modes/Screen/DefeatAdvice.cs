namespace Hollin.TovRPG;

/// <summary>
/// Says after a defeat in one or two sentences what has decided the fight, and what the player can do about it. All modes share it. The reasons stand in their
/// order: the first one that is true is told.
/// </summary>
public static class DefeatAdvice
{
    /// <summary>The part of the squad's losses from which on a single skill is named.</summary>
    private const float GreatPart = 1 / 3f;

    /// <summary>The part of its health up to which the enemy was nearly beaten, and the one from which on it was hardly hurt.</summary>
    private const float NearlyBeaten = 0.15f, HardlyHurt = 0.8f;

    /// <summary>The part of a boss's health from which on it matters who has healed it.</summary>
    private const float MuchHealing = 0.15f;

    /// <summary>The seconds for which a skill has kept the squad's heroes from fighting, added up, from which on it is named.</summary>
    private const float LongHindered = 15;

    /// <summary>The number of heroes with unused skills from which on the player is told.</summary>
    private const int ManySkills = 2;

    /// <summary>A hero is the weak one if its level is below this part of the highest level in the squad.</summary>
    private const float Weak = 0.6f;

    /// <summary>Another hero can take the first slot if its level is at least this part of the level of the hero who has it.</summary>
    private const float AsStrong = 0.9f;

    /// <summary>Gives the reason and the advice a line each.</summary>
    public static string For(LostFight fight) => string.Join('\n', fight.IsDuel ? AfterDuel(fight) : AfterBattle(fight));

    private static string[] AfterBattle(LostFight fight)
    {
        // A battle that a developer has started has no squad of the player's, and so no power.
        if (fight is { Room: 0, Power: > 0 })
        {
            if (StrongerSquad(fight) is { } others)
            {
                return [others];
            }

            if (SquadRules.IsFarTooWeak(fight.Power, fight.RivalPower))
            {
                return [Tov_Language.STR("value_lost_made_for", Format.Number(fight.RivalPower), Format.Number(fight.Power))];
            }
        }

        if (fight.Healer.Part >= MuchHealing)
        {
            return [Tov_Language.STR("value_lost_healer", HeroPortrait.Name(fight.Healer.Hero))];
        }

        if (fight.UnusedSkills >= ManySkills)
        {
            return [Tov_Language.STR("value_lost_skills", Format.Number(fight.UnusedSkills))];
        }

        string? gap = WeakPlace(fight);
        string level = gap ?? Ascension(fight) ?? Growth(fight, "value_lost_level");
        string? squad = gap ?? ElementThatHelps(fight);
        if (fight.Left is not { } left)
        {
            // The raid's result has begun with a sentence of its own, so there is room for only one more.
            return [squad ?? SkillThatDecided(fight) ?? level];
        }

        if (left >= HardlyHurt)
        {
            return [HealthLeft(fight), gap ?? Helper(fight) ?? level];
        }

        bool isClose = left <= NearlyBeaten;
        return !isClose && SkillThatDecided(fight) is { } skill ? [skill, AgainstSkill(fight, level)] : [HealthLeft(fight), squad ?? level];
    }

    private static string[] AfterDuel(LostFight fight)
    {
        // Power leaves out skills, so more of it decides nothing if the player was likely to win all the same. Neither does it if the player nearly won.
        bool isClose = fight.Left <= NearlyBeaten;
        if (!isClose && fight.Threat == 3 && fight.RivalPower > fight.Power * SquadRules.ClearlyStronger)
        {
            return [StrongerSquad(fight) ?? Tov_Language.STR("value_lost_stronger", Format.Number(fight.RivalPower), Format.Number(fight.Power))];
        }

        // Elements hardly decide a duel between equals.
        string reason = (isClose ? null : SkillThatDecided(fight) ?? SkillThatHindered(fight)) ?? HealthLeft(fight);
        string? again = fight.StayDown > 0 ? Tov_Language.STR("value_lost_ship", Format.Number(fight.StayDown)) : null;
        string? upgrade = fight.Upgrade == null ? null : Tov_Language.STR("value_lost_upgrade", fight.Upgrade);
        string even = isClose || fight.Threat == 1 ? Tov_Language.STR("value_lost_even") : BetterInDuels(fight) ?? Tov_Language.STR("value_lost_others");
        string growth = fight.Power >= fight.RivalPower ? even : Growth(fight, "value_lost_equipment");
        return [reason, again ?? WeakPlace(fight) ?? AnotherFirst(fight.Squad, fight.Levels) ?? Ascension(fight) ?? upgrade ?? growth];
    }

    /// <summary>The advice to grow. Levels that can't be bought yet are no help, so it may be a promotion that the player needs.</summary>
    /// <param name="fight">The lost fight.</param>
    /// <param name="usual">The text for a squad that can still be levelled up.</param>
    private static string Growth(LostFight fight, string usual) => Tov_Language.STR(fight.NeedsPromotion ? "value_lost_promote" : usual);

    private static string? Ascension(LostFight fight) =>
        fight.Ascending == 0 ? null : Tov_Language.STR("value_lost_ascend", HeroPortrait.Name(fight.Ascending));

    /// <summary>Names a hero outside the squad who does clearly more in duels than one in it, if there is one.</summary>
    private static string? BetterInDuels(LostFight fight)
    {
        int worst = fight.Squad.Where(static hero => hero > 0).DefaultIfEmpty().MinBy(Worth);
        int best = fight.Reserves.DefaultIfEmpty().MaxBy(Worth);
        return Worth(best) > Worth(worst) * SquadRules.ClearlyStronger
            ? Tov_Language.STR("value_lost_duellist", HeroPortrait.Name(best), HeroPortrait.Name(worst))
            : null;

        static float Worth(int hero) => Tov_Data.Instance.GetHeroParam(hero)?.duel ?? 0;
    }

    /// <summary>Tells a player whose strongest heroes stayed at home to take them along.</summary>
    private static string? StrongerSquad(LostFight fight) => fight.BestPower > fight.Power * SquadRules.ClearlyStronger
        ? Tov_Language.STR("value_lost_reserves", Format.Number(fight.Power), Format.Number(fight.BestPower))
        : null;

    /// <summary>
    /// Names a hero who still fought beside the boss. Both together are too much for many squads that would beat one after the other. Whoever has fallen before
    /// the boss came reads nothing of that.
    /// </summary>
    private static string? Helper(LostFight fight)
    {
        int helper = fight.Enemies.Contains(fight.Boss) ? Array.Find(fight.Enemies, hero => hero != fight.Boss) : 0;
        return helper == 0 ? null : Tov_Language.STR("value_lost_helper", HeroPortrait.Name(helper));
    }

    /// <summary>Says how much health the enemy had left, and whether that was little.</summary>
    private static string HealthLeft(LostFight fight)
    {
        const float Whole = 0.995f;
        float left = fight.Left ?? 1;
        if (left >= Whole && fight.Boss != 0)
        {
            return Tov_Language.STR("value_lost_unhurt", HeroPortrait.Name(fight.Boss));
        }

        // Whoever has won had something left.
        string percent = $"{Math.Max(1, 100 * left):0}";
        string key = left <= NearlyBeaten ? "value_lost_close" : "value_lost_left";
        return fight.Boss == 0 ? Tov_Language.STR($"{key}_squad", percent) : Tov_Language.STR(key, HeroPortrait.Name(fight.Boss), percent);
    }

    /// <summary>Names the skill that did a great part of the damage, if there was one.</summary>
    private static string? SkillThatDecided(LostFight fight)
    {
        if (fight.Worst is not ({ } skill, >= GreatPart and var part))
        {
            return null;
        }

        return Tov_Language.STR("value_lost_to_skill", Named(skill, fight), $"{100 * part:0}");
    }

    /// <summary>
    /// Names the skill that has stunned, silenced or blinded the squad for long, if there was one. The seconds are those of each hero on average, since the sum
    /// can be longer than the fight.
    /// </summary>
    private static string? SkillThatHindered(LostFight fight) => fight.Hindering is ({ } skill, >= LongHindered and var seconds)
        ? Tov_Language.STR("value_lost_hindered", Named(skill, fight), $"{Math.Max(1, seconds / SquadRules.Size):0}")
        : null;

    /// <summary>Names an enemy's skill. If the player's squad has the same hero, it also says which of the two is meant.</summary>
    private static string Named(FightRecord.Cause skill, LostFight fight)
    {
        string whose = fight.Squad.Contains(skill.Caster) ? "value_whose_skill_theirs" : "value_whose_skill";
        return Tov_Language.STR(whose, HeroPortrait.Name(skill.Caster), Tov_Language.STR_Data(skill.Name));
    }

    /// <param name="fight">The fight that was lost to a skill.</param>
    /// <param name="growth">The advice to grow, for whoever can do nothing else.</param>
    private static string AgainstSkill(LostFight fight, string growth)
    {
        FightRecord.Cause skill = fight.Worst.Skill!;
        if (skill.IsNear && !SquadRules.IsMixed(fight.Squad) && fight.Reserves.Any(SquadRules.FightsFromAfar))
        {
            // At a stage's strength a boss's near skill takes about half the health of a mixed squad, and four fifths if everybody fights at close quarters.
            return Tov_Language.STR("value_lost_near");
        }

        // Bosses resist most stuns and silences.
        return WeakPlace(fight) ?? (skill.Caster == fight.Boss ? ElementThatHelps(fight) ?? growth : WhoHinders(fight));
    }

    /// <summary>Tells that a caster can be stunned or silenced, and who of the player's other heroes does that.</summary>
    private static string WhoHinders(LostFight fight) => fight.Hinderer == 0
        ? Tov_Language.STR("value_lost_delay")
        : Tov_Language.STR("value_lost_delay_by", HeroPortrait.Name(fight.Hinderer));

    /// <summary>Tells of slots that the player could have filled or, without any, names a hero whose level is far below that of the best.</summary>
    private static string? WeakPlace(LostFight fight)
    {
        if (fight.Room > 0)
        {
            return Tov_Language.STR("value_lost_room", Format.Number(fight.Room));
        }

        (int hero, int level) = fight.Levels.DefaultIfEmpty().MinBy(static hero => hero.Value);
        bool isWeak = level + 1 < Weak * (fight.Levels.Values.DefaultIfEmpty().Max() + 1);
        return isWeak ? Tov_Language.STR("value_lost_weak", HeroPortrait.Name(hero), Format.LevelFrom0(level)) : null;
    }

    /// <summary>
    /// Names a hero of the squad with whom in the first slot such squads win more duels, if there is one. That was measured with heroes of one level, so a much
    /// weaker one doesn't count. Of several who would do equally well, the one with the most health is named, which is hardly ever a healer.
    /// </summary>
    /// <param name="squad">The heroes' ids by slot. 0 is an empty one.</param>
    /// <param name="levels">The heroes' levels by their ids.</param>
    public static string? AnotherFirst(int[] squad, IReadOnlyDictionary<int, int> levels)
    {
        int first = squad.FirstOrDefault();
        float least = AsStrong * LevelFrom1(first);
        int better = squad.Where(hero => LevelFrom1(hero) >= least)
            .DefaultIfEmpty()
            .MaxBy(static hero => (Lead(hero), Tov_Data.Instance.GetHeroParam(hero)?.health[0]));
        return first > 0 && Lead(better) > Lead(first) ? Tov_Language.STR("value_lost_first", HeroPortrait.Name(better), HeroPortrait.Name(first)) : null;

        int LevelFrom1(int hero) => levels.GetValueOrDefault(hero) + 1;
        static int Lead(int hero) => Tov_Data.Instance.GetHeroParam(hero)?.lead ?? int.MinValue;
    }

    /// <summary>
    /// Names the element that beats the boss. In a fight without a boss it is the one that beats most of the enemies who are left. Nobody reads it who has two
    /// heroes of that element in the squad already, or no other one who is strong enough.
    /// </summary>
    private static string? ElementThatHelps(LostFight fight)
    {
        Tov_Nation enemy = fight.Boss == 0 ? SquadElements.Main(fight.Enemies) : SquadElements.Of(fight.Boss);
        Tov_Nation better = Tov_Soldier_Hero.Against(enemy);
        if (fight.Squad.Count(IsBetter) >= 2 || !fight.Reserves.Any(IsBetter))
        {
            return null;
        }

        return fight.Boss == 0
            ? SquadElements.Weakness(fight.Enemies)
            : Tov_Language.STR("value_lost_element", SquadElements.Name(better), HeroPortrait.Name(fight.Boss));

        bool IsBetter(int hero) => SquadElements.Of(hero) == better;
    }
}
