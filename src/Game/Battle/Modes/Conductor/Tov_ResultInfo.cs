namespace Hollin.TovRPG;

/// <summary>What a battle has brought. The conductor counts during the battle, and the rules of the mode fill in the rest at its end.</summary>
public sealed class Tov_ResultInfo
{
    /// <summary>Whether the player has won.</summary>
    public bool clear;

    /// <summary>
    /// The heroes who have fought: by their ids in duels and towers, and by their inventory keys in the campaign and the opening. The other modes don't fill
    /// it.
    /// </summary>
    public int[] heros = [];

    /// <summary>
    /// The stars of the victory, 1 to 3. After the defeat in a duel it must be 0, by which the server knows the defeat. After other defeats the number means
    /// nothing.
    /// </summary>
    public int star;

    /// <summary>The experience that the player has gained.</summary>
    public int getExp;

    /// <summary>
    /// In the raid a tenth of all damage to the enemies, in the arena the change of the player's score, and in the guild war what the guild has won. In the
    /// campaign it is the damage of the player's heroes, which no screen shows.
    /// </summary>
    public int getScore;

    /// <summary>All gold that the player has gained.</summary>
    public int getGold;

    /// <summary>The part of the gold that was dropped during the battle.</summary>
    public int inGameGold;

    /// <summary>The number of heroes who have fallen and weren't revived.</summary>
    public int heroDead;

    /// <summary>The id of the hero of the squad who fell last, or 0.</summary>
    public int lastHero;

    /// <summary>What may have decided the battle.</summary>
    public FightRecord record = new();

    /// <summary>The experience that each hero has gained.</summary>
    public int getHeroExp;

    /// <summary>The guild coins that the player has gained.</summary>
    public int getGuildPoint;

    /// <summary>The number of cards that have helped in the guild war.</summary>
    public int getEventCount;

    /// <summary>The player's level after the battle, counted from 1.</summary>
    public int userLevel;

    /// <summary>The player's experience after the battle.</summary>
    public long userExp;

    /// <summary>The item that the first victory on the stage brings, and its count; 0 for none.</summary>
    public int rewardType, rewardCount;

    /// <summary>The counts of the items gained, by their ids. It is null until a battle of this scene is over.</summary>
    public Dictionary<int, int>? getItems;

    /// <summary>The fame that the player has won in the arena.</summary>
    public int Fame { get; set; }

    /// <summary>The number of the player's victories in a row in the guild war.</summary>
    public int Streak { get; set; }

    /// <summary>The points that the <see cref="Streak"/> brings the guild.</summary>
    public int StreakBonus { get; set; }

    /// <summary>Sets the numbers back before the same stage begins again. The end of each battle sets the other fields anew.</summary>
    public void Clear()
    {
        star = getExp = getScore = getGold = inGameGold = heroDead = lastHero = getHeroExp = getGuildPoint = userLevel = 0;
        getItems?.Clear();
        record.Clear();
    }
}
