namespace Hollin.TovRPG;

/// <summary>
/// What equipment, lanterns, old friends and a shared element add to the numbers of a player's heroes. The arena's upgrades, the guild's buffs and the leader's
/// skill are added elsewhere.
/// </summary>
public sealed record HeroOwner
{
    /// <summary>Finds a piece of equipment by its key. It finds none where equipment doesn't count.</summary>
    public required Func<int, Tov_InvenEquipData?> Equipment { get; init; }

    /// <summary>The levels of the airship's lanterns, by element.</summary>
    public required int[] Lanterns { get; init; }

    /// <summary>
    /// Finds the level band of an old friend, or null if the player doesn't have that friend. An old friend is another hero, who strengthens this one when
    /// the player has both. The argument is what the hero's record says about the friend. In the player's own records that is the friend's key, and in those of
    /// an opponent the band itself.
    /// </summary>
    public required Func<int, int?> FriendBand { get; init; }

    /// <summary>Whether three or more heroes of the squad share an element.</summary>
    public bool SharesElement { get; init; }

    /// <summary>The same for the player's own heroes. Outside of a fight, <see cref="SharesElement"/> is still about the squad that fought last.</summary>
    public static HeroOwner Player()
    {
        Tov_UserInfo user = Tov_UserInfo.Instance;
        return new HeroOwner
        {
            Equipment = user.equipInven.GetItem,
            Lanterns = user.skillPoint,
            FriendBand = key => user.heroInven.GetItem(key) is { } friend ? Tov_Data.Instance.HeroLevelGrade(friend.level) : null,
            SharesElement = user.slotElement >= 0,
        };
    }
}
