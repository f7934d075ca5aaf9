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

    public UserEquipData? Of(int key) => list.Find(piece => piece.idx == key);

    /// <summary>Gives a new piece its key.</summary>
    public UserEquipData Add(UserEquipData piece)
    {
        piece.idx = ++lastKey;
        list.Add(piece);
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

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserEquip = [.. list];
        user.max_treasure_inven = room;
    }
}
