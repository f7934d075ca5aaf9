using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A duel of the arena without lobby and server, between two squads of the same level.</summary>
/// <param name="Squad">The player's hero ids, the leader first.</param>
/// <param name="Rivals">The opponent's hero ids, the leader first.</param>
/// <param name="Level">The level of all heroes, counted from 1.</param>
/// <param name="Grade">The grade of all heroes, counted from 0.</param>
public sealed record DuelTrial(int[] Squad, int[] Rivals, int Level, int Grade)
{
    /// <summary>The levels of the player's twelve upgrades.</summary>
    public int[] Upgrades { get; init; } = [];

    /// <summary>The opponent's tier, which says what upgrades the opponent has; 0 for none.</summary>
    public int Tier { get; init; }

    /// <summary>The buff of the player's guild, from 1; 0 for none.</summary>
    public int GuildBuff { get; init; }

    /// <summary>Runs before the duel, to give the player what else the squad needs.</summary>
    public Action<Tov_UserInfo>? Prepare { get; init; }

    /// <summary>Runs an empty stage until both squads stand on the field.</summary>
    public void Begin(Stage stage)
    {
        new BattleTrial { Squad = Squad, Level = Level, Grade = Grade, Prepare = EnterArena, ChangeScene = ChangeToDuel }.Begin();
        while (Tov_SceneController.InstanceOrNone is not { bInit: true })
        {
            stage.Outside.Wait();
            stage.RunFrame();
        }
    }

    private void EnterArena(Tov_UserInfo player)
    {
        player.pvpMode = Tov_PvpManager.RegularArena;
        player.SetPvpData();
        player.pvpManager.SetUpgrades(Upgrades);

        // Only the members of a guild have its buff.
        player.guildManager.isGuild = true;
        player.guildManager.SetBuff(GuildBuff, Wire.WriteTime(Stage.Current.Clock.Now.AddDays(1)));

        // The trial has put the heroes into a squad of the campaign. The arena has a squad of its own.
        foreach ((int slot, int key) in PlayerSquad.Campaign(index: 0).Keys.Index())
        {
            player.SetPvPHero(slot, key);
        }

        Prepare?.Invoke(player);
    }

    private void ChangeToDuel()
    {
        UserGeneralData[] heroes = [.. Rivals.Select(id => new UserGeneralData
        {
            user_general_idx = id,
            general_key = id,
            user_general_lv = Level,
            user_general_grade = Grade,
        })];

        // The scene expects the search that has found the opponent, so it gets one with the answer filled in.
        Tov_GameManager.Instance.SetPvpScene(new()
        {
            resultInfo = new() { target_info = new() { name = "", guild = "", tier = Tier, best_tier = Tier, general_list = heroes } },
        });
    }
}
