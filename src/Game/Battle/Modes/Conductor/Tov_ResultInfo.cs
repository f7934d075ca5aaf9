namespace Hollin.TovRPG;

/// <summary>What a battle brought. The conductor counts while it runs, the rules of the mode fill in the rest at its end.</summary>
public sealed class Tov_ResultInfo
{
    public bool clear;

    /// <summary>Who fought: inventory keys in the campaign, hero ids in the arena.</summary>
    public int[] heros = [];

    public int star;

    /// <summary>Experience of the player.</summary>
    public int getExp;

    /// <summary>In the campaign the damage that the heroes dealt, in the raid a tenth of it.</summary>
    public int getScore;

    public int getGold;

    /// <summary>The part of the gold that dropped in the battle.</summary>
    public int inGameGold;

    /// <summary>Heroes lost and not revived.</summary>
    public int heroDead;

    /// <summary>The hero of the squad who fell last, or 0.</summary>
    public int lastHero;

    /// <summary>Experience of each hero.</summary>
    public int getHeroExp;

    public int getGuildPoint;
    public int getEventCount;

    /// <summary>The player's level after the battle, from 1.</summary>
    public int userLevel;

    public long userExp;

    /// <summary>The item that the first victory brings, and how many of it; 0 for none.</summary>
    public int rewardType, rewardCount;

    /// <summary>Items gained, by id; missing until the battle is over.</summary>
    public Dictionary<int, int>? getItems;

    public void Clear()
    {
        star = getExp = getScore = getGold = inGameGold = heroDead = lastHero = getHeroExp = getGuildPoint = userLevel = 0;
        getItems?.Clear();
    }
}
