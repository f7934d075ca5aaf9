using Hollin.TovRPG;

namespace ContentBuilder.Tables.Design;

// The rows of the tables in content/tables/design. Each field is filled by the column of its name.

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
    /// <summary>The longest reach of those who strike. Whoever reaches farther shoots.</summary>
    public const float CloseRange = 5;

    public float defence;

    /// <summary>The seconds between two attacks.</summary>
    public float agility;

    /// <summary>Reach in world units.</summary>
    public float range;

    public float speed;
    public float criticalChance;

    /// <summary>Factor on the damage of a critical hit.</summary>
    public float criticalHit;

    /// <summary>The chance that an ordinary blow misses this fighter.</summary>
    public float evasion;

    /// <summary>How hard its blows push, and how much of a push it withstands.</summary>
    public float knockback;
    public float regKnockback;
}

/// <summary>The way in which a hero fights. Attack and health are factors on those of an average hero, and the rest are the hero's own numbers.</summary>
public sealed class Role : FighterRow
{
    public string role = "";
    public float attack;
    public float health;
}

/// <summary>A hero, whose numbers follow from its role and its rarity.</summary>
public sealed class HeroRow
{
    public int id;
    public Element element;
    public Gender gender;
    public string rarity = "";
    public string role = "";

    /// <summary>The hero's own factors on the attack and the health of its role.</summary>
    public float attackLean;
    public float healthLean;

    public int activeSkill;
    public int[] leaderSkills = [];
    public int[] passives = [];

    /// <summary>The ids of the old friends who raise the hero's attack, health, agility and defence, in this order.</summary>
    public int[] friends = [];

    /// <summary>The voice whose lines the hero speaks: those of the texts "line_VOICE_…".</summary>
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

    /// <inheritdoc cref="HeroRow.voice"/>
    public string voice = "";
}

/// <summary>A stretch of hero levels.</summary>
public sealed class Band
{
    public int lastLevel;

    /// <summary>Attack and health at the band's start, and what each level adds, both as parts of those at level 1.</summary>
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

    /// <summary>
    /// The strikes, as "start:width:effects". A strike hits everybody from the start on, which is a distance in front of the hero, and over the width,
    /// both in world units. Its effects are written as below.
    /// </summary>
    public string[] strikes = [];

    /// <summary>What the skill does beside its damage, as "Knockback 0.6+Poison 4". The numbers are pushes, heights or seconds.</summary>
    public string effects = "";

    /// <summary>The template in package "skill" of what the skill shoots.</summary>
    public string projectile = "";

    /// <summary>The seconds between two shots.</summary>
    public float delay;

    /// <summary>How many shots there are.</summary>
    public int shots;

    /// <summary>The template in package "skill" of what the skill summons.</summary>
    public string summon = "";

    /// <summary>Where summons come: at the "points" below, from the "edge" of the field, or "continuous": anywhere, as long as the skill lasts.</summary>
    public string placement = "";

    public int summonCount;

    /// <summary>The seconds from one summon to the next.</summary>
    public float placementTime;

    /// <summary>The seconds for which a summon stays or, for "continuous" ones, in which new ones come.</summary>
    public float summonTime;

    /// <summary>The seconds within which a unit takes no second hit of the summons.</summary>
    public float skillTimer;

    /// <summary>How wide a summon reaches, in world units.</summary>
    public float summonWidth;

    /// <summary>Places in front of the caster, in world units.</summary>
    public float[] points = [];

    /// <summary>Factors on the caster's own numbers while it is transformed, such as "attack 1.55".</summary>
    public string[] transform = [];
}

/// <summary>A kind of soldier.</summary>
public sealed class SoldierRow : FighterRow
{
    public int id;

    /// <summary>The letter that stands for the soldier in the waves of a stage.</summary>
    public char letter;

    /// <summary>The way in which it fights. This also decides about its place in the ranks.</summary>
    public Tov_MapUnitPoint.MapUnitType fightsLike;

    /// <summary>Factors on the attack and the health that the stage's strength asks for.</summary>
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

    /// <summary>The id of the boss, who may be a hero's double.</summary>
    public int boss;

    /// <summary>Whether the boss is one of the strongest.</summary>
    public bool bigBoss;

    /// <summary>Who comes with the boss, written like a wave.</summary>
    public string escorts = "";

    /// <summary>The level of the captains and the boss, from 1.</summary>
    public int level;

    /// <summary>Changes to the enemies' numbers, such as "soldier speed 0.8": whose, which number, and by which factor.</summary>
    public string[] rules = [];

    /// <summary>
    /// What the stage has beside its waves: "ware 101 x3" for three wares of that id, "cart 8" for a cart that 8 touches empty, "rabbit", "herald" for a
    /// last captain who introduces itself, "ambush 3" for three soldiers who come later, and "hazard 0.05 4 8" for a blow of the land, which takes a part
    /// of the health and comes every 4 to 8 seconds.
    /// </summary>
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

    /// <summary>The drums that a fight adds to the tune. Empty if the tune has its own.</summary>
    public string drums = "";

    /// <summary>A loop of its weather or people, if it has one.</summary>
    public string air = "";

    /// <summary>What its hazard sounds like when it strikes.</summary>
    public string hazard = "";
}

/// <summary>A floor of a tower.</summary>
public sealed class FloorRow
{
    /// <summary>0 is the tower that admits every hero. Those of fire, light, water and dark follow.</summary>
    public int tower;

    /// <summary>The floor, from 1.</summary>
    public int floor;

    /// <summary>
    /// Factor on the enemies' attack and health that makes up for how well these five fight together. "bench -- towers --tune" finds it.
    /// </summary>
    public float tuning = 1;

    /// <summary>The ids of the five enemies. The next three lists have an entry for each of them.</summary>
    public int[] enemy = [];

    /// <summary>Levels and stars, both from 1, and steps of overpower. Some names are written large, as in the game's own table.</summary>
    public int[] level = [];
    public int[] Grade = [];
    public int[] Overpower = [];

    /// <summary>The items that a victory brings, and how many of each.</summary>
    public int[] reward = [];
    public int[] rewardcount = [];

    /// <summary>A further reward, and how many; 0 for none.</summary>
    public int bonus;
    public int bonuscount;

    /// <summary>The price in gems of a fight after the day's free ones.</summary>
    public int gem;

    /// <inheritdoc cref="StageRow.rules"/>
    public string[] rules = [];
}

/// <summary>
/// The fights of a dungeon. The lists down to the waves go by difficulty. Its rewards stand in <see cref="Hollin.TovRPG.WeekDungeonInfo"/>.
/// </summary>
public sealed class WeekDungeonRow
{
    public int id;

    /// <summary>How strong the enemies are, as <see cref="Balance"/> measures it.</summary>
    public float[] strength = [];

    /// <summary>Factors on the boss's health and attack.</summary>
    public float[] bossHealth = [];
    public float[] bossAttack = [];

    /// <summary>The part by which a hit of the element that beats the boss hurts it more.</summary>
    public float[] weakness = [];

    public int[] ticket = [];

    /// <summary>Who stands beside the boss.</summary>
    public string[] waves = [];

    /// <summary>Who joins the boss, in every difficulty, and at which parts of its health.</summary>
    public string[] reinforcements = [];
    public float[] atBossHealth = [];
}

/// <summary>What the collection pays for the first piece of equipment of a grade.</summary>
public sealed class EquipmentBookRow
{
    public int grade;
    public int gold;
}
