/*
 * Starts a battle in a given mode directly and returns once it is under way, so that a caller can
 * read the units at once. Begin leaves a duel to DuelTrial and any other mode to BattleTrial,
 * which gets two callbacks: one fills the mode's squad and picks its fight, the other switches to
 * its scene. Both ways end in the same wait for the scene controller. A further mode needs a case
 * in ChangeScene, and one in Enter if it has its own squad or fight.
 */
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>A battle without lobby and server, in the campaign, the arena, a weekday dungeon, a tower or the guild war.</summary>
internal static class ModeTrial
{
    /// <summary>The rival in duels and in the war.</summary>
    private const int Rival = 2003;

    /// <summary>Runs an empty stage until the squad sets off.</summary>
    public static void Begin(Stage stage, Tov_SceneGameType mode, int[] squad, Action<Tov_UserInfo> prepare)
    {
        if (mode == Tov_SceneGameType.PVP)
        {
            new DuelTrial(squad, [Rival], Bonus.Level, Bonus.Grade) { Prepare = prepare }.Begin(stage);
        }
        else
        {
            new BattleTrial
            {
                Squad = squad,
                Level = Bonus.Level,
                Grade = Bonus.Grade,
                Prepare = player =>
                {
                    // This comes first, so that the caller's changes find the mode's squad filled
                    // and have the last word.
                    Enter(player, mode);
                    prepare(player);
                },
                ChangeScene = () => ChangeScene(mode),
            }.Begin();
        }

        // While there is no controller yet, the pattern just doesn't match, and the stage runs on.
        if (!stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bStart: true }))
        {
            throw new InvalidOperationException($"The battle of mode {mode} doesn't begin.");
        }
    }

    /// <summary>Puts the squad, which stands in the campaign, into that of the mode, and chooses the mode's first fight.</summary>
    private static void Enter(Tov_UserInfo player, Tov_SceneGameType mode)
    {
        // The campaign has no case below, so it keeps this squad, and the loop at the end writes
        // its own keys back.
        PlayerSquad squad = PlayerSquad.Campaign(index: 0);
        switch (mode)
        {
            case Tov_SceneGameType.War:
                squad = PlayerSquad.War;
                var enemy = new Tov_GuildWarUser { enemy = true };
                enemy.SetEnemySquad(new() { general_list = [new() { user_general_idx = Rival, general_key = Rival, user_general_lv = 1 }] });
                player.guildWarManager.battleEnemyInfo = enemy;
                break;
            case Tov_SceneGameType.Week:
                squad = PlayerSquad.WeekDungeon;
                (player.weekDungeonManager.dungeonId, player.weekDungeonManager.difficulty) = (1, 0);
                break;
            case Tov_SceneGameType.Top:
                squad = PlayerSquad.Tower(Tov_TopManager.NormalTower);
                player.topManager.Init();
                player.topManager.SetInfo(Tov_TopManager.NormalTower, new() { floor_tid = 0 });
                break;
        }

        // Positions count from 0 and stay the same: the third key goes to slot 2.
        foreach ((int slot, int key) in PlayerSquad.Campaign(index: 0).Keys.Index())
        {
            squad.Set(slot, key);
        }
    }

    private static void ChangeScene(Tov_SceneGameType mode)
    {
        Tov_GameManager game = Tov_GameManager.Instance;
        // This only picks the method, so an unknown mode throws before any scene changes. Duels
        // don't come here, since Begin branches off earlier.
        Action change = mode switch
        {
            Tov_SceneGameType.War => game.SetGuildWarBattleScene,
            Tov_SceneGameType.Week => game.SetWeekScene,
            Tov_SceneGameType.Top => game.SetTowerScene,
            Tov_SceneGameType.Scenario => game.SetGameScene,
            _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, "The bench can't begin a battle of this mode."),
        };
        change();
    }
}
