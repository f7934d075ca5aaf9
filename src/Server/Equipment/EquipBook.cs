namespace Hollin.TovRPG.Server;

/// <summary>The player's equipment.</summary>
[Stored("equipment")]
internal sealed class EquipBook : IPlayerState
{
    /// <summary>The best grade there is, from 0.</summary>
    public const int TopGrade = 5;

    public int lastKey;

    public int room = 100;

    public List<UserEquipData> list = [];

    /// <summary>Ids of all pieces that the player ever had.</summary>
    public List<int> met = [];

    /// <summary>Ids of those whose entry in the book was paid.</summary>
    public List<int> paid = [];

    public UserEquipData? Of(int key) => list.Find(piece => piece.idx == key);

    /// <summary>A piece of the player's and what the table says of it, or a refusal.</summary>
    public (UserEquipData Piece, TreasureData.Param Row) Require(int key, Call call) =>
        Of(key) is { } piece && call.Data.GetTreasureData(piece.equip_tid) is { } row
            ? (piece, row)
            : throw Refusal.NotPossible($"there is no piece {key}");

    /// <summary>Gives a new piece its key.</summary>
    public UserEquipData Add(UserEquipData piece)
    {
        piece.idx = ++lastKey;
        list.Add(piece);
        Meet();
        return piece;
    }

    /// <summary>To be called by whatever adds pieces: with too many of them the request is refused.</summary>
    public void RequireRoom()
    {
        if (list.Count > room)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, $"there is room for {room} pieces");
        }
    }

    /// <summary>Takes pieces away for good, and gives what the table says of them. Refused for those that are worn, locked or named twice.</summary>
    public (UserEquipData Piece, TreasureData.Param Row)[] Spend(int[] keys, Call call)
    {
        (UserEquipData Piece, TreasureData.Param Row)[] spent = [.. keys.Select(key => Require(key, call))];
        if (spent.Length == 0 || spent.Any(static entry => entry.Piece.is_slot > 0 || entry.Piece.is_lock > 0)
            || list.RemoveAll(piece => keys.Contains(piece.idx)) < keys.Length)
        {
            throw Refusal.NotPossible($"{string.Join(' ', keys)} can't be spared");
        }

        return spent;
    }

    /// <summary>Undresses heroes, and gives the keys of what they wore.</summary>
    public int[] TakeOff(params int[] heroes)
    {
        UserEquipData[] worn = [.. list.Where(piece => piece.is_slot > 0 && heroes.Contains(piece.is_slot))];
        foreach (UserEquipData piece in worn)
        {
            piece.is_slot = 0;
        }

        return [.. worn.Select(static piece => piece.idx)];
    }

    /// <summary>Notes what is there now; also for players who are older than the note.</summary>
    public void Meet() => met.AddRange(list.Select(static piece => piece.equip_tid).Distinct().Except(met).ToArray());

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserEquip = [.. list];
        user.max_treasure_inven = room;
    }
}
