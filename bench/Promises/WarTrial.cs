using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>A fight of the guild war without its map and the server.</summary>
internal static class WarTrial
{
    /// <summary>Runs an empty stage until the squad and a single enemy stand on the deck.</summary>
    public static void Begin(Stage stage, int[] squad, Action<Tov_UserInfo> prepare)
    {
        new BattleTrial
        {
            Squad = squad,
            Level = Bonus.Level,
            Grade = Bonus.Grade,
            Prepare = player =>
            {
                foreach ((int slot, int key) in PlayerSquad.Campaign(index: 0).Keys.Index())
                {
                    PlayerSquad.War.Set(slot, key);
                }

                var enemy = new Tov_GuildWarUser { enemy = true };
                enemy.SetEnemySquad(new() { general_list = [new() { user_general_idx = 2003, general_key = 2003, user_general_lv = 1 }] });
                player.guildWarManager.battleEnemyInfo = enemy;
                prepare(player);
            },
            ChangeScene = static () => Tov_GameManager.Instance.SetGuildWarBattleScene(),
        }.Begin();
        stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bInit: true });
    }
}
