namespace ContentBuilder.Tables.Design;

/// <summary>How an active skill works. Which fields count depends on the shape.</summary>
public sealed class ActiveSkillRow
{
    public int id;

    /// <summary>
    /// "Single" strikes in front of the hero, "Range" shoots, "Total" reaches a whole side, "Summon" puts things on the field that hit by themselves, and
    /// "Transform" turns the hero into somebody else.
    /// </summary>
    public string shape = "";

    /// <summary>Whom it meets: "enemy" or "own".</summary>
    public string side = "";

    /// <summary>
    /// The values by the hero's grade. For damage each is a factor on the hero's attack, for "Heal" the percentage of its full health that a friend gets every
    /// half second, and for "Invincible" and a transformation the seconds.
    /// </summary>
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

    /// <summary>How many summons come from the edge. At "points" any number above 0 brings one to each, and for "continuous" ones it is 0.</summary>
    public int summonCount;

    /// <summary>The seconds from one summon to the next. Those at "points" don't go by it: they come a tenth of a second apart.</summary>
    public float placementTime;

    /// <summary>
    /// The seconds for which a summon stays that goes on shooting; all others go after their attack. For "continuous" ones, the seconds in which new ones come.
    /// </summary>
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
