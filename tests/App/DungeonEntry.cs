using Hollin.TovRPG;

namespace Tests.App;

internal static class DungeonEntry
{
    /// <summary>Changes to the first dungeon's battle with one hero, without asking the server.</summary>
    public static void EnterDungeon(this Tov_GameManager manager)
    {
        const int Cinder = 1001, Key = 9999;
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.InitSquads();
        player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = Key, heroId = Cinder, count = 1 }, countup: false);
        PlayerSquad.WeekDungeon.Set(0, Key);
        player.weekDungeonManager.dungeonId = 1;
        manager.SetWeekScene();
    }
}
