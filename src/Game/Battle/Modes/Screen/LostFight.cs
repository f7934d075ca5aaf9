namespace Hollin.TovRPG;

/// <summary>What is known of a fight that the player has lost. <see cref="DefeatAdvice"/> finds in it what has decided.</summary>
public sealed record LostFight
{
    /// <summary>Whether another player's squad has won. In a duel all heroes cast by themselves.</summary>
    public bool IsDuel { get; init; }

    /// <summary>The id of the boss, or 0.</summary>
    public int Boss { get; init; }

    /// <summary>The player's strongest hero outside the squad who can stun or silence others, or 0.</summary>
    public int Hinderer { get; init; }

    /// <summary>The part of its health that the boss or, without one, the whole other side has left. In a raid, which nobody wins, it is null.</summary>
    public float? Left { get; init; }

    /// <summary>The ids of the player's heroes by slot. 0 is an empty one.</summary>
    public int[] Squad { get; init; } = [];

    /// <summary>The ids of the heroes outside the squad who are about as strong as the weakest one in it.</summary>
    public int[] Reserves { get; init; } = [];

    /// <summary>The strongest hero of the squad who can take an overpower step at once, or 0. The steps that only a weaker copy could take don't count.</summary>
    public int Ascending { get; init; }

    /// <summary>Whether all heroes of the squad must be promoted before they can reach a higher level.</summary>
    public bool NeedsPromotion { get; init; }

    /// <summary>The number of empty slots that the player could have filled.</summary>
    public int Room { get; init; }

    /// <summary>The levels of the player's heroes, counted from 0, by the heroes' ids.</summary>
    public IReadOnlyDictionary<int, int> Levels { get; init; } = new Dictionary<int, int>();

    /// <summary>The ids of the enemy's heroes who are left.</summary>
    public int[] Enemies { get; init; } = [];

    /// <summary>
    /// The power of both squads, at sea with all that helps the ships. Where the rival isn't another player, its power is that of the squads for which the
    /// fight is made. A raid is made for none, so there it is 0.
    /// </summary>
    public int Power { get; init; }

    /// <inheritdoc cref="Power"/>
    public int RivalPower { get; init; }

    /// <summary>The stars of <see cref="SquadRules.Threat"/> that the player saw before a duel, or 0 where another player's squad hasn't won.</summary>
    public int Threat { get; init; }

    /// <summary>
    /// The power of the strongest squad that the player could have chosen, or 0 where the squad can't be changed.
    /// </summary>
    public int BestPower { get; init; }

    /// <summary>The enemy's skill that did most damage to the squad, and its part of the damage.</summary>
    public (FightRecord.Cause? Skill, float Part) Worst { get; init; }

    /// <summary>The enemy's skill that stunned, silenced or blinded the squad for the longest time, and the seconds of all heroes together.</summary>
    public (FightRecord.Cause? Skill, float Seconds) Hindering { get; init; }

    /// <summary>The enemy who has healed the others most, and how much that was, as a part of the health of the boss or of the whole side.</summary>
    public (int Hero, float Part) Healer { get; init; }

    /// <summary>The heroes who fell with a skill that the player hadn't used.</summary>
    public int UnusedSkills { get; init; }

    /// <summary>The enemy's heroes who have fallen and stay down in the next attack, as in the guild war.</summary>
    public int StayDown { get; init; }

    /// <summary>The arena's upgrade that helps most, if the player has enough fame for it now.</summary>
    public string? Upgrade { get; init; }

    /// <summary>The fight that has just ended. Its mode adds what only the mode knows.</summary>
    /// <param name="record">What was counted in it.</param>
    /// <param name="squad">The ids of the player's heroes by slot. 0 is an empty one.</param>
    public static LostFight Of(FightRecord record, int[] squad)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        Tov_Soldier_Hero? boss = units.GetBossUnit();
        float full = Math.Max(1, boss?.MaxHp() ?? record.EnemyHealth);
        float left = boss?.status.health ?? units.GetTotalCurHP(Tov_SideLayer.Enemy);
        (int healer, float healed) = record.Healer;
        Tov_GameScene? rules = Tov_SceneController.Instance.gameScene;
        Tov_InvenHeroData[] atHome = [.. EmptyPlaces.AtHome().Where(hero => rules?.Admits(hero) != false)];
        LostFight fight = new()
        {
            Boss = boss?.unit.id ?? 0,
            Left = Math.Clamp(left / full, 0, 1),
            Squad = squad,
            Hinderer = Array.Find(atHome, hero => !squad.Contains(hero.heroId) && Hinders(hero.heroId))?.heroId ?? 0,
            Reserves = EmptyPlaces.Reserves(squad, atHome),
            BestPower = SquadRules.Power(atHome.Take(SquadRules.Size)),
            Ascending = Array.Find(atHome, hero => squad.Contains(hero.heroId) && OverpowerRules.IsReady(hero))?.heroId ?? 0,
            NeedsPromotion = Array.TrueForAll(atHome, hero => !squad.Contains(hero.heroId) || hero.Growth.CanBePromoted),
            Room = EmptyPlaces.Fillable(squad),
            Levels = record.Levels,
            Enemies = [.. units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO).Where(static hero => !hero.isDead).Select(static hero => hero.unit.id)],
            Worst = record.Worst,
            Hindering = record.Hindering,
            Healer = (healer, healed / full),
            UnusedSkills = record.UnusedSkills,
        };
        return rules?.Describe(fight) ?? fight;
    }

    private static bool Hinders(int hero) =>
        Tov_Data.Instance.GetHeroSkillParam(hero) is { } skills && Tov_Data.Instance.GetActiveSkillParam(skills.activeSkill) is { hinders: true };
}
