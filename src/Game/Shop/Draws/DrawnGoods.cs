namespace Hollin.TovRPG;

/// <summary>Carries what came out of a draw or a box into the player's state, and reports it to the missions.</summary>
public static class DrawnGoods
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <param name="rows">The heroes as the server's answer describes them.</param>
    public static void TakeHeroes(UserGeneralData[] rows)
    {
        if (rows.Length == 0)
        {
            return;
        }

        int[] special = [.. rows.Where(static row => row.is_hot > 0).Select(static row => row.user_general_idx)];
        Player.heroInven.AddHeroes(rows, hero => hero.isSpecial = special.Contains(hero.invenKey));
        Player.RefreshBattlePoints();
        Report(MissionEvent.HeroDrawn, MissionEvent.TopHeroGot, [.. rows.Select(static row => row.user_general_rare)]);
    }

    /// <param name="rows">The pieces as the server's answer describes them.</param>
    public static void TakeEquipment(UserEquipData[] rows)
    {
        if (rows.Length == 0)
        {
            return;
        }

        foreach (Tov_InvenEquipData piece in rows.Select(Tov_InvenEquipData.From))
        {
            piece.count = 1;
            Player.equipInven.SetItem(piece);
        }

        // The answer's rows don't tell a piece's rank, but the inventory's entries do.
        Report(MissionEvent.EquipmentGot, MissionEvent.TopEquipmentGot, [.. Equipment(rows).Select(static piece => piece.grade)]);
    }

    /// <summary>The entries of the inventory that belong to rows of an answer.</summary>
    public static IEnumerable<Tov_InvenHeroData> Heroes(UserGeneralData[] rows) =>
        rows.Select(static row => Player.heroInven.GetItem(row.user_general_idx)).OfType<Tov_InvenHeroData>();

    /// <inheritdoc cref="Heroes"/>
    public static IEnumerable<Tov_InvenEquipData> Equipment(UserEquipData[] rows) =>
        rows.Select(static row => Player.equipInven.GetItem(row.idx)).OfType<Tov_InvenEquipData>();

    /// <summary>Whether the inventory has room. If it hasn't, the player is told how full it is, and can go there.</summary>
    public static bool CheckRoom(int heroes = 0, int pieces = 0)
    {
        // An inventory may be overfull already. That doesn't matter if the draw adds nothing to it.
        bool heroesFit = heroes == 0 || Player.heroInven.Count + heroes <= Player.heroInven.MaxCount;
        bool piecesFit = pieces == 0 || Player.equipInven.Count + pieces <= Player.equipInven.MaxCount;
        if (heroesFit && piecesFit)
        {
            return true;
        }

        (string filled, string label, Tov_MenuType menu) = heroesFit
            ? (Tov_Language.STR("value_room_equipment", Format.Fraction(Player.equipInven.Count, Player.equipInven.MaxCount)), "Text_menu_equipment", Tov_MenuType.Equipment)
            : (Tov_Language.STR("value_room_heroes", Format.Fraction(Player.heroInven.Count, Player.heroInven.MaxCount)), "Text_menu_hero", Tov_MenuType.Hero);
        Popups.Confirm($"{Tov_Language.STR(MessageKey.InventoryIsFull)}\n{filled}", label, () => Tov_MainUI.Instance.GoOnErrand(menu));
        return false;
    }

    /// <summary>Counts what has come for the missions.</summary>
    /// <param name="got">The event of every hero or piece.</param>
    /// <param name="gotTop">The event of those with rank S+.</param>
    /// <param name="ranks">The rank of each.</param>
    private static void Report(MissionEvent got, MissionEvent gotTop, int[] ranks)
    {
        Player.missionManager.Count(got, ranks.Length);
        int top = ranks.Count(static rank => rank >= RankLook.SPlus);
        if (top > 0)
        {
            Player.missionManager.Count(gotTop, top);
        }
    }
}
