using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.Equipment;

/// <summary>The real game, in the equipment menu of a new account.</summary>
internal static class EquipGame
{
    /// <summary>
    /// Pieces by their ids. The first digit stands for the kind (1 for weapons, 2 for armour, 4 for rings), and the third one for the rank, from 0 for D to 5
    /// for S+.
    /// </summary>
    public const int PaperSabre = 10001, PaperSpear = 10002, BrassSpear = 10402, LanternSpear = 10502, PaperTunic = 20001, FeltPlate = 20206, PaperRing = 40001;

    public static Tov_UserInfo User => Tov_UserInfo.Instance;

    /// <param name="prepare">Changes the account before the game loads it.</param>
    /// <param name="place">The lobby's button for another menu.</param>
    public static GameRun Open(Action<Call>? prepare = null, string place = "equipment")
    {
        GameRun game = GameRun.Grown(0, prepare);
        game.Play($"""
            sleep 3
            gone LineNotice 20
            tap {place}
            sleep 0.5
            """);
        return game;
    }

    public static UserEquipData[] GivePieces(this Call call, int equipId, int count) => [.. Enumerable.Range(0, count).Select(_ => call.GivePiece(equipId))];

    public static HeroCopy Cinder(this Call call) => call.Get<HeroBook>().list.First(static copy => copy.hero == 1001);

    /// <summary>The ids of the pieces that a list shows, in its order.</summary>
    public static int[] Listed(string list)
    {
        List<Tov_EquipInvenItem> cells = NodeFinder.Find(Stage.Current, list)!.GetAllBelow<Tov_EquipInvenItem>();
        return [.. cells.Where(static cell => !cell.emptySlot).Select(static cell => cell.equipData!.equipId)];
    }

    /// <summary>A script that takes one step several times.</summary>
    public static string Times(int count, string step) => string.Concat(Enumerable.Repeat(step + "\n", count));
}
