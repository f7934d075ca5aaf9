namespace Hollin.TovRPG;

/// <summary>What a battle has brought. The conductor counts during the battle, and the rules of the mode fill in the rest at its end.</summary>
public sealed class Tov_ResultInfo
{
    public bool clear;

    /// <summary>The heroes who have fought: by their inventory keys in the campaign, by their ids in the arena.</summary>
    public int[] heros = [];

    public int star;

    /// <summary>The experience that the player has gained.</summary>
    public int getExp;

    /// <summary>The damage that the heroes have dealt. In the raid it is a tenth of that.</summary>
    public int getScore;

    public int getGold;

    /// <summary>The part of the gold that was dropped during the battle.</summary>
    public int inGameGold;

    /// <summary>The number of heroes who have fallen and weren't revived.</summary>
    public int heroDead;

    /// <summary>The id of the hero of the squad who fell last, or 0.</summary>
    public int lastHero;

    /// <summary>The experience that each hero has gained.</summary>
    public int getHeroExp;

    public int getGuildPoint;

    /// <summary>The number of cards that have helped in the guild war.</summary>
    public int getEventCount;

    /// <summary>The player's level after the battle, counted from 1.</summary>
    public int userLevel;

    public long userExp;

    /// <summary>The item that the first victory on the stage brings, and its count; 0 for none.</summary>
    public int rewardType, rewardCount;

    /// <summary>The counts of the items gained, by their ids. It is null until the battle is over.</summary>
    public Dictionary<int, int>? getItems;

    public void Clear()
    {
        star = getExp = getScore = getGold = inGameGold = heroDead = lastHero = getHeroExp = getGuildPoint = userLevel = 0;
        getItems?.Clear();
    }
}
