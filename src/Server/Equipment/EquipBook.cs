namespace Hollin.TovRPG.Server;

/// <summary>The player's equipment.</summary>
[Stored("equipment")]
internal sealed class EquipBook : IPlayerState
{
    private const int Kinds = 4;

    public int lastKey;

    public int room = 100;

    public List<UserEquipData> list = [];

    public UserEquipData? Of(int key) => list.Find(piece => piece.idx == key);

    /// <summary>Keys of what a hero wears, by kind; 0 where there is nothing.</summary>
    public int[] WornBy(int hero, Call call)
    {
        int[] worn = new int[Kinds];
        foreach (UserEquipData piece in list)
        {
            if (piece.is_slot == hero && call.Data.GetTreasureData(piece.equip_tid) is { type: >= 1 and <= Kinds } row)
            {
                worn[row.type - 1] = piece.idx;
            }
        }

        return worn;
    }

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserEquip = [.. list];
        user.max_treasure_inven = room;
    }
}
