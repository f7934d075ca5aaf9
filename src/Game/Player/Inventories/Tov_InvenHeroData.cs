using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One copy of a hero.</summary>
public sealed class Tov_InvenHeroData : Tov_InvenData
{
    /// <summary>The hero's row in the tables.</summary>
    public int heroId;

    /// <summary>The key of the hero's name.</summary>
    public string heroName = "";

    /// <summary>The rarity, from 0 (D) to 5 (S+). Players know it as the rank.</summary>
    public int worth;

    /// <summary>The level, counted from 0. Players see one more.</summary>
    public int level;

    /// <summary>All experience since the first level.</summary>
    public int exp;

    /// <summary>The stars, from 0.</summary>
    public int grade;

    /// <summary>The overpower steps taken.</summary>
    public int overpower;

    /// <summary>0 fire, 1 light, 2 water, 3 dark.</summary>
    public int element;

    /// <summary>The hero's strength, as <see cref="BattlePoints"/> works it out.</summary>
    public int battlePoint;

    /// <summary>The part of the health with which the hero enters a battle, from 0 to 1.</summary>
    public float health = 1;

    /// <summary>The level of the hero's own skill. It is the same as the grade, so it counts from 0.</summary>
    public int activeSkillLevel;

    /// <summary>Always 1. Reserved: nothing reads it, since the grade is the level of the passive skills too.</summary>
    public int passiveSkillLevel;

    /// <summary>Keys of the equipment worn; 0 or less is nothing.</summary>
    public int[] equipInvenKey = new int[4];

    /// <summary>
    /// What is known of each old friend. For a hero of the player it is the key of the friend's best copy, 0 if the player has none, and -1 where the hero has
    /// no such friend. For a hero of an <see cref="OtherSquad"/> it is the band of the friend's level, from 0, and -1 without the friend.
    /// </summary>
    public int[] relationShip = new int[4];

    /// <summary>Whether the hero gets an entrance of its own when it is drawn.</summary>
    public bool isSpecial;

    // Whether the hero stands in a squad of the campaign, the arena, the week dungeon, the guild raid, the towers, the guild war, the limit battle.
    public bool isEquiped;
    public bool isEquiped_pvp;
    public bool isEquiped_week;
    public bool isEquiped_raid;
    public bool isEquiped_top;
    public bool isEquiped_war;
    public bool isEquiped_pvp2;

    /// <summary>Whether the hero is away on an expedition.</summary>
    public bool isExplore;

    /// <summary>Whether the hero is in prison and can't join a squad. The server takes no prisoners.</summary>
    public bool isPrisoner;

    /// <summary>The hero's cap, the cost of a level and the experience within it.</summary>
    public HeroGrowth Growth => new(worth, grade, overpower, exp);

    /// <summary>Whether the hero may be used up: it isn't locked, stands in no squad and isn't away.</summary>
    public bool IsFree => !isLock && !IsEquiped() && !isExplore;

    /// <summary>The stone of the hero's element, which pays for promoting and overpowering.</summary>
    public Tov_Property Stone => Tov_Property.Promotion_1 + element;

    /// <summary>Makes a hero from the server's row. For a hero whom the tables don't know it returns null and writes a line to the log.</summary>
    public static Tov_InvenHeroData? From(UserGeneralData row)
    {
        if (Tov_Data.Instance.GetHeroParam(row.general_key) is not { } hero)
        {
            Log.Error($"Hero {row.general_key} stands in no table");
            return null;
        }

        // The answer counts levels from 1.
        return new Tov_InvenHeroData
        {
            heroId = row.general_key,
            invenKey = row.user_general_idx,
            heroName = hero.name,
            element = hero.Element,
            worth = row.user_general_rare,
            grade = row.user_general_grade,
            level = row.user_general_lv - 1,
            exp = row.user_general_lv_exp,
            overpower = row.user_general_overpower,
            activeSkillLevel = row.user_general_skill_lv,
            passiveSkillLevel = row.user_general_passive_lv,
            battlePoint = row.battle_point,
            count = 1,
            equipInvenKey = [row.item_slot_01, row.item_slot_02, row.item_slot_03, row.item_slot_04],
            isLock = row.is_lock > 0,
            isNew = row.is_new > 0,
            isEquiped = row.is_slot > 0,
            isEquiped_pvp = row.is_pvp_slot > 0,
            isEquiped_week = row.is_daily_dungeon_slot > 0,
            isEquiped_raid = row.is_force_dungeon_slot > 0,
            isEquiped_top = row is { is_top_slot: > 0 } or { is_top_fire_slot: > 0 } or { is_top_light_slot: > 0 }
                or { is_top_water_slot: > 0 } or { is_top_dark_slot: > 0 },
            isEquiped_war = row.is_guild_war_slot > 0,
            isEquiped_pvp2 = row.is_limit_pvp_slot > 0,
            isExplore = row.is_explore > 0,
            isPrisoner = row.prison_release_date != null,
        };
    }

    /// <summary>Takes over level, experience, grade, overpower, battle points and the level of the active skill from an answer of the server.</summary>
    public void TakeGrowth(UserGeneralData row)
    {
        if (From(row) is { } now)
        {
            level = now.level;
            exp = now.exp;
            grade = now.grade;
            overpower = now.overpower;
            activeSkillLevel = now.activeSkillLevel;
            battlePoint = now.battlePoint;
        }
    }

    /// <summary>Adds experience as the server does, and returns the number of levels gained.</summary>
    public int GainExp(int amount)
    {
        int before = level;
        HeroGrowth grown = Growth.Gain(amount);

        // A hero who got a level under older prices keeps it.
        exp = grown.Exp;
        level = Math.Max(before, grown.Level);
        return level - before;
    }

    /// <summary>Whether the hero stands in a squad of any mode.</summary>
    public bool IsEquiped() =>
        isEquiped || isEquiped_pvp || isEquiped_week || isEquiped_raid || isEquiped_top || isEquiped_pvp2 || isEquiped_war;

    /// <summary>Heroes in use count as greater than free ones, and stronger ones as greater than weaker ones.</summary>
    public override int CompareTo(Tov_InvenData? other) => other is Tov_InvenHeroData hero ? Order.CompareTo(hero.Order) : base.CompareTo(other);

    /// <summary>What decides the order, the most important first.</summary>
    private (bool, int, int, int, int, int, int) Order => (IsEquiped() || isExplore, battlePoint, worth, grade, level, heroId, invenKey);

    // The rest is reserved: only tests use any of it.

    public int idx;
    public int heroStat;
    public int maxLevel;
    public int[] leaderSkillId = [];
    public int[] leaderSkillLevel = [];
    public int activeSkillId;
    public int passiveSkillId;
    public int[] leaderShip = new int[3];
    public bool isLeader;

    /// <summary>Whether the hero has reached the cap of its grade and can be promoted.</summary>
    public bool isGradeUp => Growth.CanBePromoted;

    /// <summary>Whether the hero has reached the cap of the last grade, where only overpower leads on.</summary>
    public bool isOverPower => Growth.IsAtCap && !isGradeUp;

    /// <summary>Has no effect, since heroes have no leadership value.</summary>
    public void SetLeaderShip()
    {
    }
}
