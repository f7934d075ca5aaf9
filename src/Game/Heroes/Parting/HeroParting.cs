namespace Hollin.TovRPG;

/// <summary>What happens when heroes are retired, combined or used up for another one.</summary>
public static class HeroParting
{
    /// <summary>Rank S, counted from 0. It is the highest one whose heroes can leave: those of rank S+ always stay.</summary>
    public const int LastRankToLeave = 4;

    /// <summary>Whether a hero may be retired or combined. An overpowered one has used up other copies, so it always stays.</summary>
    public static bool MayLeave(Tov_InvenHeroData hero) => hero is { IsFree: true, overpower: <= 0, worth: <= LastRankToLeave };

    /// <summary>
    /// Further lines for the question whether heroes may leave. They warn the player if a hero who stays would lose an old friend, or the last copy that an
    /// overpower step could use up. Only heroes whom the player has raised or uses are worth a warning.
    /// </summary>
    public static string Warnings(IReadOnlyCollection<Tov_InvenHeroData> leaving)
    {
        Tov_InvenHeroData[] staying = [.. Tov_UserInfo.Instance.heroInven.GetItems().Except(leaving)];
        string?[] lines = [FriendWarning(staying, leaving), CopyWarning(staying, leaving)];
        return string.Concat(lines.OfType<string>().Select(static line => $"\n<color={Ink.Loss}>{line}</color>"));
    }

    /// <summary>The line for the strongest hero who loses old friends, with their names. It is null if nobody loses one.</summary>
    private static string? FriendWarning(Tov_InvenHeroData[] staying, IEnumerable<Tov_InvenHeroData> leaving)
    {
        // A friend isn't lost while another copy stays.
        int[] lost = [.. leaving.Select(static hero => hero.heroId).Except(staying.Select(static hero => hero.heroId))];
        foreach (Tov_InvenHeroData hero in Valued(staying))
        {
            IEnumerable<int> friends = OldFriend.Of(hero.heroId).Select(static friend => friend.Row.Id);
            string[] lostFriends = [.. friends.Where(lost.Contains).Select(HeroPortrait.Name)];
            if (lostFriends.Length > 0)
            {
                return Tov_Language.STR("value_popup_friend_leaves", HeroPortrait.Name(hero.heroId), string.Join(", ", lostFriends));
            }
        }

        return null;
    }

    /// <summary>The line with the heroes who lose their last copy, or null if nobody does.</summary>
    private static string? CopyWarning(Tov_InvenHeroData[] staying, IEnumerable<Tov_InvenHeroData> leaving)
    {
        bool LosesLastCopy(Tov_InvenHeroData hero)
        {
            // A copy that stays counts even if it is locked or stands in a squad, since the player can free it later.
            bool losesOne = leaving.Any(copy => Tov_HeroOverpowerUI.IsMaterial(copy, hero));
            bool keepsOne = staying.Any(copy => Tov_HeroOverpowerUI.IsCopy(copy, hero));
            return losesOne && !keepsOne;
        }

        string[] losers = [.. Valued(staying).Where(LosesLastCopy).Select(static hero => HeroPortrait.Name(hero.heroId)).Distinct()];
        return losers.Length == 0 ? null : Tov_Language.STR("value_popup_copy_leaves", NameList(losers));
    }

    /// <summary>The heroes whom the player has raised above the first level or uses, such as in a squad. The strongest come first.</summary>
    private static IEnumerable<Tov_InvenHeroData> Valued(IEnumerable<Tov_InvenHeroData> heroes) =>
        heroes.Where(static hero => hero.level > 0 || !hero.IsFree).OrderByDescending(static hero => hero.battlePoint);

    /// <summary>The first names, and the number of the others.</summary>
    public static string NameList(string[] names)
    {
        const int MostNames = 2;
        string others = names.Length > MostNames ? $" {Format.Gain(names.Length - MostNames)}" : "";
        return string.Join(", ", names.Take(MostNames)) + others;
    }

    /// <summary>What a retiring hero leaves behind. The server pays by the same rule.</summary>
    /// <param name="rank">The hero's rank, counted from 0.</param>
    /// <param name="grade">The hero's stars.</param>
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
        Tov_UserInfo.Instance.RefreshBattlePoints();
    }

    /// <summary>Takes pieces of equipment off whoever wears them.</summary>
    public static void FreeEquipment(int[] keys)
    {
        foreach (Tov_InvenEquipData piece in keys.Select(Tov_UserInfo.Instance.equipInven.GetItem).OfType<Tov_InvenEquipData>())
        {
            piece.isEquiped = false;
            piece.equipHero = 0;
        }
    }
}
