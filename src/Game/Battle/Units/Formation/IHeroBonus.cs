namespace Hollin.TovRPG;

/// <summary>
/// What a mode of play adds to the numbers of a hero. The battle and the power that players see both take it from here. Only the guild war has one: what the
/// arena adds counts in its battles alone.
/// </summary>
public interface IHeroBonus
{
    /// <summary>Changes the hero's own numbers, of which all other bonuses are parts.</summary>
    void Strengthen(HeroStatistics hero);

    /// <summary>Adds bonuses beside those of equipment and old friends. All are parts of the hero's own numbers, so they don't raise each other.</summary>
    void Add(HeroStatistics hero, Tov_Nation nation);

    /// <summary>How much stronger a hero is than attack and health show, as a part of its power: for instance because its skill charges sooner.</summary>
    float HiddenWorth(Tov_Nation nation);
}
