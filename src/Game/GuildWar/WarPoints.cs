namespace Hollin.TovRPG;

/// <summary>What an attack brings the guild. Client and server both use it, and the texts "Guide_GuildWar_2" and "Text_war_rules" tell it.</summary>
public static class WarPoints
{
    private const int ForHero = 10, ForShip = 20;

    /// <param name="heroes">The number of enemy heroes who fell in this fight.</param>
    /// <param name="isSunk">Whether the enemy's ship was sunk, too.</param>
    public static int Of(int heroes, bool isSunk) => (heroes * ForHero) + (isSunk ? ForShip : 0);
}
