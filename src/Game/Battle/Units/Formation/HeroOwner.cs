namespace Hollin.TovRPG;

/// <summary>What strengthens the heroes of one player beside their own numbers.</summary>
public sealed record HeroOwner
{
    /// <summary>A piece of equipment by its key. None where equipment doesn't count.</summary>
    public required Func<int, Tov_InvenEquipData?> Equipment { get; init; }

    /// <summary>Levels of the airship's lanterns, by element.</summary>
    public required int[] Lanterns { get; init; }

    /// <summary>The level band of an old friend, from what the hero's record says about it; none when there is no such friend.</summary>
    public required Func<int, int?> FriendBand { get; init; }

    /// <summary>Three or more heroes of the squad share an element.</summary>
    public bool SharesElement { get; init; }

    /// <summary>What strengthens the heroes of the one who plays.</summary>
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
