namespace Hollin.TovRPG;

/// <summary>What may have decided a battle, counted while it runs. After a defeat <see cref="DefeatAdvice"/> goes by it.</summary>
public sealed class FightRecord
{
    /// <summary>The health that each skill of the enemy has taken from the player's heroes.</summary>
    private readonly Dictionary<Cause, float> bySkill = [];

    /// <summary>The health that each hero of the enemy has given back to others of its side.</summary>
    private readonly Dictionary<int, float> healed = [];

    /// <summary>The seconds for which each skill of the enemy has stunned, silenced or blinded the player's heroes, added up over all of them.</summary>
    private readonly Dictionary<Cause, float> hindered = [];

    /// <summary>The ids of the player's heroes for <see cref="UnusedSkills"/>. One who was raised and fell again counts once.</summary>
    private readonly HashSet<int> unused = [];

    /// <summary>All health that the player's heroes have lost.</summary>
    private float lost;

    /// <summary>The levels of the player's heroes, counted from 0, by the heroes' ids.</summary>
    public Dictionary<int, int> Levels { get; } = [];

    /// <summary>The full health of all enemies at the beginning. In the campaign those count who were on the map already.</summary>
    public float EnemyHealth { get; private set; }

    /// <summary>The number of the enemy's heroes at the beginning.</summary>
    public int EnemyHeroes { get; private set; }

    /// <summary>The number of the player's heroes who fell while their skill had long been charged and waited for a press.</summary>
    public int UnusedSkills => unused.Count;

    /// <summary>The skill that has taken most, with its part of all that was lost. Without any loss to a skill it is null.</summary>
    public (Cause? Skill, float Part) Worst
    {
        get
        {
            (Cause? skill, float taken) = bySkill.DefaultIfEmpty().MaxBy(static skill => skill.Value);
            return taken > 0 ? (skill, taken / lost) : default;
        }
    }

    /// <summary>The skill that has kept the player's heroes from fighting for the longest time, with the seconds; null if none has.</summary>
    public (Cause? Skill, float Seconds) Hindering
    {
        get
        {
            (Cause? skill, float seconds) = hindered.DefaultIfEmpty().MaxBy(static skill => skill.Value);
            return (skill, seconds);
        }
    }

    /// <summary>The id of the enemy who has healed the others most, with the health that they got back; 0 if nobody has.</summary>
    public (int Hero, float Health) Healer
    {
        get
        {
            (int hero, float health) = healed.DefaultIfEmpty().MaxBy(static healer => healer.Value);
            return (hero, health);
        }
    }

    /// <summary>Notes how strong both sides are as the battle begins.</summary>
    public void Begin(Tov_UnitManager units)
    {
        EnemyHealth = units.GetTotalMaxHP(Tov_SideLayer.Enemy);
        EnemyHeroes = units.EnemyHeroCount;
        Levels.Clear();
        foreach (Tov_Soldier_Hero hero in units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>())
        {
            Levels[hero.unit.id] = hero.level;
        }
    }

    /// <summary>Counts the health that one of the player's heroes has lost.</summary>
    /// <param name="hit">The hit, or null for poison and the like.</param>
    public void AddLoss(float health, Tov_DamageInfo? hit = null)
    {
        lost += health;
        if (hit is { skillDamage: true, soldier: Tov_Soldier_Hero caster } && caster.skillMan?.ActiveSkill() is { } skill)
        {
            Cause cause = Cause.Of(skill, caster);
            bySkill[cause] = bySkill.GetValueOrDefault(cause) + health;
        }
    }

    /// <summary>Counts one of the player's heroes who has fallen with a skill that nobody used.</summary>
    public void AddUnusedSkill(int hero) => unused.Add(hero);

    /// <summary>Counts the seconds for which an enemy's skill keeps one of the player's heroes from fighting.</summary>
    public void AddHindrance(Cause cause, float seconds) => hindered[cause] = hindered.GetValueOrDefault(cause) + seconds;

    /// <summary>Counts the health that an enemy has given back to another one.</summary>
    /// <param name="healer">The id of the hero who healed.</param>
    public void AddHealing(int healer, float health) => healed[healer] = healed.GetValueOrDefault(healer) + health;

    public void Clear()
    {
        bySkill.Clear();
        hindered.Clear();
        healed.Clear();
        lost = 0;
        unused.Clear();
    }

    /// <summary>A skill of an enemy.</summary>
    /// <param name="Caster">The id of the hero or boss who casts it.</param>
    /// <param name="Name">The key of its name.</param>
    /// <param name="IsNear">Whether it reaches nobody but those in an area in front of its caster.</param>
    public sealed record Cause(int Caster, string Name, bool IsNear)
    {
        public static Cause Of(Tov_ActiveSkill skill, Tov_Soldier caster) => new(caster.unit.id, skill.skillName, IsNear: skill is Tov_ActiveSkill_Single);
    }
}
