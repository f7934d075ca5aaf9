using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The scene of the war's sea. Its loading screen stays until the server has told where the ships are.</summary>
public sealed class Tov_SceneGuildWarMap : kScene
{
    /// <summary>Whether the map is closing. The player has then been told why, and no more requests are sent.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>The scene of the map, or null while another scene is open.</summary>
    public static Tov_SceneGuildWarMap? Current => kSceneManager.Instance.CurrentScene as Tov_SceneGuildWarMap;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    public static void LeaveToHub() => Manager.SetWorldScene((int)Tov_MenuType.GuildWar);

    public override void Init(int id)
    {
        base.Init(id);
        sceneName = "GuildWarMap";
    }

    public override IEnumerator<Wait> LoadScene()
    {
        IsClosing = false;
        SceneLoad load = Stage.Current.Scenes.Load(sceneId);
        while (!load.IsDone)
        {
            Manager.LoadingProgress(load.Progress);
            yield return Wait.Frame;
        }

        // The scene's objects start in the next frame.
        yield return Wait.Frame;
        RequestWarFieldInf();
    }

    /// <summary>Asks where the ships are, and then shows the map.</summary>
    public void RequestWarFieldInf() => Player.Ask(
        new Tov_NetGuildWarFieldInfo(), apply: ResultWarFieldInfo, known: WarRequests.Refusals(), failed: GiveUp, busy: false, quiet: true);

    public void ResultWarFieldInfo(Tov_NetGuildWarFieldInfo.ResultInfo answer)
    {
        Player.guildWarManager.SetField(answer, afresh: true);
        LoadGuildMap();
    }

    public void LoadGuildMap()
    {
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "WarMapUI")?.Get<Tov_WarMapUI>()?.Init();
        Manager.EndLoadingUI();
    }

    /// <summary>Attacks the chosen enemy, whose squad has arrived.</summary>
    /// <param name="refused">Runs when there will be no battle.</param>
    public void BattleStart(Action refused) => Player.Ask(
        new Tov_NetGuildWarBattleStart { data = new() { target_user_key = Player.guildWarManager.battleEnemyInfo!.userKey } },
        apply: _ => ResultBattleStart(),
        failed: code =>
        {
            refused();
            Tov_NetBattleMissed.TellAfter(code);
        },
        known: WarRequests.Refusals(
            (WarRequests.Sunk, "value_Guild_war_battle_enemy_dead"),
            (Tov_NetErrorCode.NOT_POSSIBLE, "value_Guild_war_out_of_reach")));

    public void ResultBattleStart()
    {
        // The proof of a victory is worked out from the time at which the server has begun the battle. This answer names none, so both sides take 0.
        Manager.startGameTime = 0;
        Manager.SetGuildWarBattleScene();
    }

    /// <summary>
    /// Leads to the hub, where the war's result waits. On the map the player is told first that the war is over. Before the map has come there would be
    /// nothing behind that message.
    /// </summary>
    public void EndWar()
    {
        if (!BeginClosing())
        {
            return;
        }

        bool hasMap = Stage.Current.Find<Tov_WarMapUI>() != null;
        if (hasMap)
        {
            Popups.Message(Tov_Language.STR("value_Guild_war_over"))?.closed = LeaveToHub;
        }
        else
        {
            LeaveToHub();
        }
    }

    /// <summary>
    /// Without news of the ships the map is of no use. The failure is explained, and the message leads to the hub or, if the server doesn't answer or has failed,
    /// to the title. If the war is over, the request's <see cref="WarRequests.Refusals"/> have called <see cref="EndWar"/> already, and nothing more happens.
    /// </summary>
    public void GiveUp(int code)
    {
        if (BeginClosing())
        {
            Manager.NetErrorMessage(code, LeaveToHub);
        }
    }

    /// <summary>Marks the map as closing. If it was already, the result is false, so that the player is told only once.</summary>
    private bool BeginClosing()
    {
        if (IsClosing)
        {
            return false;
        }

        Manager.EndLoadingUI();
        IsClosing = true;
        return true;
    }
}
