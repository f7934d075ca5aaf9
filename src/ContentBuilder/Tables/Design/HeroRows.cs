namespace ContentBuilder.Tables.Design;

/// <summary>A hero, whose numbers follow from its role and its rarity.</summary>
public sealed class HeroRow
{
    public int id;
    public Element element;
    public Gender gender;
    public string rarity = "";
    public string role = "";

    /// <summary>The hero's own factors on the attack and the health of its role.</summary>
    public float attackFactor;
    public float healthFactor;

    /// <inheritdoc cref="CharacterData.Param.duel"/>
    public float duel;

    public int activeSkill;

    /// <summary>Always two.</summary>
    public int[] leaderSkills = [];

    /// <summary>Always two. For a hero with a single one, the second is 2000, which does nothing.</summary>
    public int[] passives = [];

    /// <summary>The ids of the old friends who raise the hero's attack, health, agility and defence, in this order.</summary>
    public int[] friends = [];

    /// <summary>The voice whose lines the hero speaks: those of the texts "line_VOICE_…".</summary>
    public string voice = "";
}

/// <summary>A stretch of hero levels.</summary>
public sealed class Band
{
    /// <summary>The last level of the band, counted from 1.</summary>
    public int lastLevel;

    /// <summary>The factor on the attack and the health of level 1 at the band's start, and what each further level adds to that factor.</summary>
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

    /// <summary>The price of each step of overpower, which makes a hero stronger and opens further levels.</summary>
    public int[] overpowerStones = [];

    /// <summary>What a hero leaves when it retires, by its grade.</summary>
    public int[] retiredElixir = [];
    public int[] retiredStones = [];

    /// <summary>What the collection pays for each hero's entry, once the player has had the hero.</summary>
    public int bookElixir;
}
