using Hollin.TovRPG;

namespace ContentBuilder.Tables.Design;

// Base rows, as they stand in content/tables/design. Lists of a rarity go by grade or band.

public enum Element
{
    Fire = 1,
    Light,
    Water,
    Dark,
}

public enum Gender
{
    Male,
    Female,
}

/// <summary>The columns that roles, bosses and soldiers have in common.</summary>
public abstract class FighterRow
{
    public float defence;

    /// <summary>The seconds between two attacks.</summary>
    public float agility;

    /// <summary>Reach in world units.</summary>
    public float range;
    public float speed;
    public float criticalChance;

    /// <summary>Factor on the damage of a critical hit.</summary>
    public float criticalHit;
    public float evasion;

    /// <summary>How hard its blows push, and how much of a push it withstands.</summary>
    public float knockback;
    public float regKnockback;
}

/// <summary>The way a hero fights. Attack and health are factors, the rest are the hero's own numbers.</summary>
public sealed class Role : FighterRow
{
    public string role = "";
    public float attack;
    public float health;
}

/// <summary>A hero. Its numbers are those of its role, by its own leaning and its rarity.</summary>
public sealed class HeroRow
{
    public int id;
    public Element element;
    public Gender gender;
    public string rarity = "";
    public string role = "";

    /// <summary>Factors on the attack and health of its role.</summary>
    public float attackLean;
    public float healthLean;
    public int activeSkill;
    public int[] leaderSkills = [];
    public int[] passives = [];

    /// <summary>Hero ids in the order attack, health, agility, defence.</summary>
    public int[] friends = [];

    /// <summary>Whose lines the hero speaks; the texts "line_VOICE_…".</summary>
    public string voice = "";
}

/// <summary>A boss with numbers of its own. Heroes can stand in as bosses too.</summary>
public sealed class BossRow : FighterRow
{
    public int id;
    public Element element;
    public Gender gender;
    public int activeSkill;

    /// <summary>Factor on the size of its puppet, which is drawn large already.</summary>
    public float scale;

    /// <summary>Conditions that the boss resists, with the chance of each.</summary>
    public string[] resistances = [];
    public float[] resistanceChances = [];
    public string voice = "";
}

/// <summary>A stretch of hero levels.</summary>
public sealed class Band
{
    public int lastLevel;

    /// <summary>Attack and health at its start, and what a level adds, in parts of level 1.</summary>
    public float start;
    public float plus;

    /// <summary>What the band adds to the hero's defence.</summary>
    public float defence;

    /// <summary>What a level costs; a rarity has its own factor on it.</summary>
    public int experience;
}

/// <summary>A rank of heroes, from D to S+.</summary>
public sealed class Rarity
{
    public string name = "";

    /// <summary>Factors on attack and health, and on the experience that a level costs.</summary>
    public float factor;
    public float experience;

    /// <summary>The price of a promotion, by the grade from which it starts.</summary>
    public int[] promotionStones = [];
    public int[] promotionGold = [];

    /// <summary>The price of each step of overpower.</summary>
    public int[] overpowerStones = [];

    /// <summary>What a hero leaves when it retires, by its grade.</summary>
    public int[] retiredElixir = [];
    public int[] retiredStones = [];

    /// <summary>What the collection pays for the first hero of a kind.</summary>
    public int bookElixir;
}

/// <summary>How an active skill works. Which fields count depends on the shape.</summary>
public sealed class ActiveSkillRow
{
    public int id;

    /// <summary>Single, Range, Total, Summon or Transform.</summary>
    public string shape = "";

    /// <summary>Whom it meets: "enemy" or "own".</summary>
    public string side = "";

    /// <summary>The values by the hero's grade.</summary>
    public float[] value = [];

    /// <summary>The seconds that the skill takes to charge.</summary>
    public float coolDown;

    /// <summary>"start:width:effects" for each strike, from the hero on; effects as below.</summary>
    public string[] strikes = [];

    /// <summary>"Knockback 0.6+Poison 4": each with its push, height or seconds.</summary>
    public string effects = "";
    public string projectile = "";

    /// <summary>The seconds between two shots.</summary>
    public float delay;
    public int shots;
    public string summon = "";

    /// <summary>"points", "edge" or "continuous".</summary>
    public string placement = "";
    public int summonCount;
    public float placementTime;
    public float summonTime;
    public float skillTimer;
    public float summonWidth;

    /// <summary>Places in front of the caster.</summary>
    public float[] points = [];

    /// <summary>Factors on the caster's own numbers: "attack 1.55".</summary>
    public string[] transform = [];
}

/// <summary>A kind of soldier. Its parts are those of the stage's strength.</summary>
public sealed class SoldierRow : FighterRow
{
    public int id;

    /// <summary>Stands for it in the waves of a stage.</summary>
    public char letter;

    /// <summary>Whom it stands with in the ranks, and whether it helps others instead of striking.</summary>
    public Tov_MapUnitPoint.MapUnitType fightsLike;

    public float attackPart;
    public float healthPart;
}

/// <summary>A stage of the campaign.</summary>
public sealed class StageRow
{
    public int stage;

    /// <summary>How strong the enemies are, as <see cref="Balance"/> measures it.</summary>
    public float strength;

    /// <summary>Factor on captains and boss by which this stage is tuned.</summary>
    public float heroes;

    /// <summary>Soldiers by letter, then captains: "SSPA+2013".</summary>
    public string[] waves = [];
    public int boss;
    public bool bigBoss;
    public string escorts = "";

    /// <summary>The level of the captains and the boss, from 1.</summary>
    public int level;

    /// <summary>"soldier speed 0.8": whose, what, by how much.</summary>
    public string[] rules = [];

    /// <summary>"ware 101 x3", "cart 8", "rabbit", "herald", "ambush 3", "hazard 0.05 4 8".</summary>
    public string[] surprises = [];

    /// <summary>The id of the hero whose face the map shows.</summary>
    public int marker;

    /// <summary>How many tickets a fight costs.</summary>
    public int ticket;

    /// <summary>The reward for the first victory.</summary>
    public int firstItem;
    public int firstCount;
}

/// <summary>How the land of a chapter looks and sounds.</summary>
public sealed class ChapterRow
{
    public int chapter;

    /// <summary>How the land looks: a theme of the stage kit.</summary>
    public string theme = "";

    /// <summary>The tune of its battles.</summary>
    public string music = "";

    /// <summary>What a fight adds to the tune; empty for lands that have their drums in it.</summary>
    public string drums = "";

    /// <summary>A loop of its weather or people, if it has one.</summary>
    public string air = "";

    /// <summary>What its hazard sounds like when it strikes.</summary>
    public string hazard = "";
}

/// <summary>A floor of a tower. Lists have an entry for each of the five enemies, but those of rewards go by reward.</summary>
public sealed class FloorRow
{
    public int tower;
    public int floor;

    /// <summary>Factor on the enemies' attack and health that makes up for how well these five fight together. "bench -- towers --tune" finds it.</summary>
    public float tuning = 1;

    public int[] enemy = [];
    public int[] level = [];
    public int[] Grade = [];
    public int[] Overpower = [];
    public int[] reward = [];
    public int[] rewardcount = [];
    public int bonus;
    public int bonuscount;
    public int gem;
    public string[] rules = [];
}

/// <summary>A dungeon's fights by difficulty; its rewards stand in <see cref="Hollin.TovRPG.WeekDungeonInfo"/>.</summary>
public sealed class WeekDungeonRow
{
    public int id;
    public float[] strength = [];

    /// <summary>By difficulty, factors on the boss's health and attack.</summary>
    public float[] bossHealth = [];
    public float[] bossAttack = [];

    /// <summary>By difficulty, the part by which a hit of the element that beats the boss hurts it more.</summary>
    public float[] weakness = [];

    public int[] ticket = [];
    public string[] waves = [];

    /// <summary>Join at these parts of the boss's health.</summary>
    public string[] reinforcements = [];
    public float[] atBossHealth = [];
}

/// <summary>What the collection pays for the first piece of equipment of a grade.</summary>
public sealed class EquipmentBookRow
{
    public int grade;
    public int gold;
}
