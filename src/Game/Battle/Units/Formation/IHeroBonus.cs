namespace Hollin.TovRPG;

/// <summary>What a mode of play adds to the numbers of a hero. The battle and the power that players see both take it from here.</summary>
public interface IHeroBonus
{
    /// <summary>Changes the hero's own numbers, of which all other bonuses are parts.</summary>
    void Strengthen(HeroStatistics hero);

    /// <summary>Adds bonuses beside those of equipment and old friends. All are parts of the hero's own numbers, so they don't raise each other.</summary>
    void Add(HeroStatistics hero, Tov_Nation nation);

    /// <summary>The part of a hero's power that is worth as much as what attack and health don't show, such as a skill that charges sooner.</summary>
    float HiddenWorth(Tov_Nation nation);
}
