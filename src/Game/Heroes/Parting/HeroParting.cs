namespace Hollin.TovRPG;

/// <summary>What happens when heroes are retired, combined or used up for another one.</summary>
public static class HeroParting
{
    /// <summary>The highest rank whose heroes can leave. Those of rank S+ always stay.</summary>
    public const int LastRankToLeave = RankLook.S;

    /// <summary>Whether a hero may be retired or combined. An overpowered one has used up other copies, so it always stays.</summary>
    public static bool MayLeave(Tov_InvenHeroData hero) => hero is { IsFree: true, overpower: <= 0, worth: <= LastRankToLeave };

    /// <summary>
    /// Further lines for the question whether heroes may leave. They warn the player if a hero who stays would lose an old friend, who makes that hero
    /// stronger, or the last copy that an overpower step could use up. Only heroes whom the player has raised or uses are worth a warning.
    /// </summary>
    public static string Warnings(IReadOnlyCollection<Tov_InvenHeroData> leaving)
    {
        Tov_InvenHeroData[] all = Tov_UserInfo.Instance.heroInven.GetItems();
        Tov_InvenHeroData[] staying = Staying(all, leaving);
        string? friends = FriendWarning(FriendLosses(all, staying));
        string?[] lines = [friends == null ? null : friends + LostPower(staying), CopyWarning(staying, leaving)];
        return string.Concat(lines.OfType<string>().Select(static line => $"\n<color={Ink.Loss}>{line}</color>"));
    }

    /// <summary>Tells the player who would get weaker without a hero, as soon as that one has been picked to leave.</summary>
    /// <param name="picked">The hero who was just picked.</param>
    /// <param name="leaving">All heroes who have been picked.</param>
    public static void TellFriends(Tov_InvenHeroData picked, IReadOnlyCollection<Tov_InvenHeroData> leaving)
    {
        Tov_InvenHeroData[] all = Tov_UserInfo.Instance.heroInven.GetItems();
        if (FriendWarning([.. FriendLosses(all, Staying(all, leaving)).Where(loss => loss.Friend == picked.heroId)]) is { } warning)
        {
            Popups.Toast(warning, subject: nameof(TellFriends));
        }
    }

    /// <summary>The ids of those leaving heroes without whom others get weaker, as <see cref="Warnings"/> says.</summary>
    public static HashSet<int> MissedFriends(IReadOnlyCollection<Tov_InvenHeroData> leaving)
    {
        Tov_InvenHeroData[] all = Tov_UserInfo.Instance.heroInven.GetItems();
        return [.. FriendLosses(all, Staying(all, leaving)).Select(static loss => loss.Friend)];
    }

    /// <summary>
    /// The heroes who don't leave. Keys decide, since the tabs may still list the records from before the inventory was last loaded, which made new ones.
    /// </summary>
    private static Tov_InvenHeroData[] Staying(Tov_InvenHeroData[] all, IEnumerable<Tov_InvenHeroData> leaving) =>
        [.. all.ExceptBy(leaving.Select(static hero => hero.invenKey), static hero => hero.invenKey)];

    /// <summary>The line with the heroes who get weaker because old friends leave, and with those friends. It is null if nobody does.</summary>
    private static string? FriendWarning((int Hero, int Friend)[] losses) => losses.Length == 0 ? null : Tov_Language.STR(
        "value_popup_friend_leaves",
        NameList([.. losses.Select(static loss => HeroPortrait.Name(loss.Hero)).Distinct()]),
        NameList([.. losses.Select(static loss => HeroPortrait.Name(loss.Friend)).Distinct()]));

    /// <summary>A sentence with the power that the heroes lose together, or nothing if the friends gave them only defence or agility, which power leaves out.</summary>
    private static string LostPower(Tov_InvenHeroData[] staying)
    {
        Dictionary<int, Tov_InvenHeroData> friends = Tov_Inventory_Hero.BestFriends(staying);
        var owner = HeroOwner.Player();

        // Records name the copy of the friend who helps now. If that one leaves, another copy may take its place.
        int? LaterBand(int key) => Tov_UserInfo.Instance.heroInven.GetItem(key) is { } friend && friends.TryGetValue(friend.heroId, out Tov_InvenHeroData? copy)
            ? Tov_Data.Instance.HeroLevelGrade(copy.level)
            : null;

        BattlePoints now = new(owner), later = new(owner with { FriendBand = LaterBand });
        int lost = Valued(staying).Sum(hero => now.Of(hero) - later.Of(hero));
        return lost > 0 ? $" {Tov_Language.STR("value_popup_friend_power", Format.Number(lost))}" : "";
    }

    /// <summary>The ids of the heroes who get weaker, each with that of an old friend who leaves.</summary>
    private static (int Hero, int Friend)[] FriendLosses(Tov_InvenHeroData[] all, Tov_InvenHeroData[] staying)
    {
        Dictionary<int, Tov_InvenHeroData> now = Tov_Inventory_Hero.BestFriends(all), later = Tov_Inventory_Hero.BestFriends(staying);

        // Another copy of a friend may stay, but it helps less if its level is much lower.
        bool HelpsLess(OldFriend friend)
        {
            OldFriend before = friend with { Copy = now.GetValueOrDefault(friend.Row.Id) };
            OldFriend after = friend with { Copy = later.GetValueOrDefault(friend.Row.Id) };
            return before.Copy != null && (after.Copy == null || after.Bonus < before.Bonus);
        }

        return
        [
            .. Valued(staying)
                .SelectMany(static hero => OldFriend.Of(hero.heroId), static (hero, friend) => (hero.heroId, Friend: friend))
                .Where(loss => HelpsLess(loss.Friend))
                .Select(static loss => (loss.heroId, loss.Friend.Row.Id)),
        ];
    }

    /// <summary>The line with the heroes who lose their last copy, or null if nobody does.</summary>
    private static string? CopyWarning(Tov_InvenHeroData[] staying, IEnumerable<Tov_InvenHeroData> leaving)
    {
        bool LosesLastCopy(Tov_InvenHeroData hero)
        {
            // A copy that stays counts even if it is locked or stands in a squad, since the player can free it later.
            bool losesOne = leaving.Any(copy => OverpowerRules.IsMaterial(copy, hero));
            bool keepsOne = staying.Any(copy => OverpowerRules.IsCopy(copy, hero));
            return losesOne && !keepsOne;
        }

        string[] losers = [.. Valued(staying).Where(LosesLastCopy).Select(static hero => HeroPortrait.Name(hero.heroId)).Distinct()];
        return losers.Length == 0 ? null : Tov_Language.STR("value_popup_copy_leaves", NameList(losers));
    }

    /// <summary>The heroes whom the player has raised above the first level or uses, such as in a squad. The strongest come first.</summary>
    private static IEnumerable<Tov_InvenHeroData> Valued(IEnumerable<Tov_InvenHeroData> heroes) =>
        heroes.Where(static hero => hero.level > 0 || !hero.IsFree).OrderByDescending(static hero => hero.battlePoint);

    /// <summary>The first two names, and the number of the others.</summary>
    public static string NameList(string[] names) => names switch
    {
        [var only] => only,
        [var first, var second] => Tov_Language.STR("value_names_two", first, second),
        [var first, var second, .. var others] => Tov_Language.STR("value_names_more", $"{first}, {second}", Format.Number(others.Length)),
        [] => "",
    };

    /// <summary>What a retiring hero leaves behind. The server pays by the same rule.</summary>
    /// <param name="rank">The hero's rank, counted from 0.</param>
    /// <param name="grade">The number of the hero's stars; a new hero has none.</param>
    /// <param name="stone">The stone of the hero's element.</param>
    public static IEnumerable<(Tov_Property Item, int Count)> Gifts(int rank, int grade, Tov_Property stone)
    {
        if (Tov_Data.Instance.GetDecompositionData(rank, grade) is not { } row)
        {
            return [];
        }

        // The table is the same for all elements. Wherever it has the first stone, it means that of the hero's element.
        IEnumerable<Tov_Property> items = row.Item.TakeWhile(static item => item > 0).Select(static item => (Tov_Property)item);
        return items.Select(item => item == Tov_Property.Promotion_1 ? stone : item).Zip(row.count);
    }

    /// <summary>Takes heroes out of the inventory. What they wore stays with the player.</summary>
    public static void Dismiss(int[] heroKeys, int[] equipmentKeys)
    {
        Array.ForEach(heroKeys, Tov_UserInfo.Instance.heroInven.RemoveItem);
        FreeEquipment(equipmentKeys);

        // Heroes who have lost an old friend are weaker now.
        Tov_UserInfo.Instance.RefreshBattlePoints();
    }

    /// <summary>Notes on pieces of equipment that nobody wears them any more. If their hero stays, the caller must clear its keys too.</summary>
    public static void FreeEquipment(int[] keys)
    {
        foreach (Tov_InvenEquipData piece in keys.Select(Tov_UserInfo.Instance.equipInven.GetItem).OfType<Tov_InvenEquipData>())
        {
            piece.isEquiped = false;
            piece.equipHero = 0;
        }
    }
}
