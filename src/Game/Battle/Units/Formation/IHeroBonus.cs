namespace Hollin.TovRPG;

/// <summary>What a mode of play adds to the numbers of a hero. The battle and the power that players see both take it from here.</summary>
public interface IHeroBonus
{
    /// <summary>Changes the hero's own numbers, of which all other bonuses are parts.</summary>
    void Strengthen(HeroStatistics hero);

    /// <summary>Adds to the numbers that equipment and old friends have raised already.</summary>
    void Add(HeroStatistics hero, Tov_Nation nation);
}
