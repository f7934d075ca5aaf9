namespace Hollin.TovRPG;

/// <summary>What an old friend improves, in the order of the friends in the table.</summary>
public enum FriendGift
{
    Attack,
    Health,
    Agility,
    Defence,
}

/// <summary>One of the heroes who make another one stronger, just by belonging to the same player.</summary>
/// <param name="Row">The friend's row of the hero table.</param>
/// <param name="Gift">What the friend improves.</param>
/// <param name="Copy">The player's best copy of the friend, if there is one.</param>
public sealed record OldFriend(CharacterData.Param Row, FriendGift Gift, Tov_InvenHeroData? Copy)
{
    /// <summary>The name of the friendship.</summary>
    public string Title => Tov_Language.STR_Data(Ability?.relationName ?? "");

    /// <summary>The fraction that the friend gives, or would give at level 1. It grows with the friend's level, from one band of levels to the next.</summary>
    public float Bonus
    {
        get
        {
            int band = Tov_Data.Instance.HeroLevelGrade(Copy?.level ?? 0);
            return Ability?.grade is { Length: > 0 } byBand ? byBand[Math.Min(band, byBand.Length - 1)] : 0;
        }
    }

    /// <summary>The row that tells what a friend of this rarity gives. The table counts the gifts from 1.</summary>
    private relationAbilityData.Param? Ability => Tov_Data.Instance.GetRelationAbilityData(worth: Row.Rarity, id: (int)Gift + 1);

    /// <summary>The friends of one of the player's heroes, each with the copy that counts.</summary>
    public static IEnumerable<OldFriend> Of(Tov_InvenHeroData hero) => Of(hero.heroId).Select(friend =>
    {
        int key = hero.relationShip[(int)friend.Gift];
        return friend with { Copy = Tov_UserInfo.Instance.heroInven.GetItem(key) };
    });

    /// <summary>The friends that the table names, whether the player has them or not.</summary>
    public static IEnumerable<OldFriend> Of(int heroId)
    {
        int[] friends = Tov_Data.Instance.GetRelationData(heroId)?.relationId ?? [];
        foreach ((int place, int friend) in friends.Index())
        {
            // An id of 0 stands for no friend.
            if (friend > 0)
            {
                yield return new OldFriend(Tov_Data.Instance.GetHeroParam(friend)!, (FriendGift)place, Copy: null);
            }
        }
    }
}
