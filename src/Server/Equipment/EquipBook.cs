namespace Hollin.TovRPG.Server;

/// <summary>A piece of equipment with the row of its kind in the table.</summary>
internal sealed record KnownPiece(UserEquipData Piece, TreasureData.Param Row);

/// <summary>The player's equipment.</summary>
[Stored("equipment")]
internal sealed class EquipBook() : InventoryBook<UserEquipData>(firstRoom: InvenUpgradeInfoData.FirstEquipmentRoom), IPlayerState
{
    /// <summary>The best grade, counted from 0.</summary>
    public const int TopGrade = RankLook.SPlus;

    /// <summary>The number of types: weapon, armour, helmet and ring, counted from 1 in the table. A hero wears one piece of each.</summary>
    public const int Types = 4;

    /// <summary>The key of the hero who wears a piece, or 0.</summary>
    public static int Wearer(UserEquipData piece) => piece.is_slot;

    /// <summary>The highest level that a piece can be raised to, by the client's rules.</summary>
    public static int MaxLevel(UserEquipData piece)
    {
        var record = Tov_InvenEquipData.From(piece);
        record.SetData();
        return record.maxLevel;
    }

    public UserEquipData? Of(int key) => list.Find(piece => piece.idx == key);

    /// <summary>One of the player's pieces with its row in the table. The request is refused if the player has no such piece.</summary>
    public KnownPiece Require(int key, Call call) =>
        Of(key) is { } piece && call.Data.GetTreasureData(piece.equip_tid) is { } row
            ? new KnownPiece(piece, row)
            : throw Refusal.NotPossible($"there is no piece {key}");

    /// <summary>Adds a new piece, and gives it its key.</summary>
    public UserEquipData Add(UserEquipData piece)
    {
        piece.idx = ++lastKey;
        list.Add(piece);
        AddToCollection();
        return piece;
    }

    /// <summary>
    /// Takes pieces away for good, and returns them with their rows in the table. The request is refused if it names none, or one that is worn, locked or
    /// named twice. If it is refused later for another reason, they are back, as after any refusal.
    /// </summary>
    public KnownPiece[] Spend(int[] keys, Call call)
    {
        KnownPiece[] spent = [.. keys.Select(key => Require(key, call))];
        bool isNeeded = spent.Any(static entry => Wearer(entry.Piece) > 0 || entry.Piece.is_lock > 0);
        if (spent.Length == 0 || isNeeded || keys.Distinct().Count() < keys.Length)
        {
            throw Refusal.NotPossible($"{string.Join(' ', keys)} can't be spared");
        }

        list.RemoveAll(piece => keys.Contains(piece.idx));
        return spent;
    }

    /// <summary>Takes all equipment off some heroes, and returns the keys of the pieces.</summary>
    public int[] TakeOff(params int[] heroes)
    {
        UserEquipData[] worn = [.. list.Where(piece => Wearer(piece) > 0 && heroes.Contains(Wearer(piece)))];
        foreach (UserEquipData piece in worn)
        {
            piece.is_slot = 0;
        }

        return [.. worn.Select(static piece => piece.idx)];
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserEquip = [.. list];
        user.max_treasure_inven = room;
    }

    protected override int TableId(UserEquipData entry) => entry.equip_tid;
}
