using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The scene for a stage of the campaign.</summary>
public sealed class Tov_SceneStage() : BattleScene("Stage", Tov_SceneGameType.Scenario)
{
    /// <summary>Whether the player has asked to play the stage again, and the server hasn't allowed it yet.</summary>
    public bool startGame;

    /// <summary>
    /// Asks the server to play the same stage again, and waits for the answer. The first battle on a stage is started by the main scene. If the request fails, the
    /// player is told and <see cref="startGame"/> stays on.
    /// </summary>
    public Wait StartGame()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_ScenarioManager campaign = player.scenarioManager;
        startGame = true;

        // The server counts chapters and stages from 1. The friend's key is always 1: nobody helps on a stage, and the server doesn't read it.
        var stage = new Tov_GameStart.userData
        {
            chapter_no = campaign.CurSelectChapter + 1,
            stage_no = campaign.CurSelectStage + 1,
            friend_key = 1,
        };

        // The loading screen shows that the player must wait, and the message below is enough if the request fails.
        return player.Ask(
            new Tov_GameStart { data = stage },
            apply: EndStartGame,
            failed: static _ => Popups.Toast(Tov_Language.STR("Text_start_failed")),
            busy: false,
            quiet: true);
    }

    /// <summary>Takes over the server's answer, so that the battle can begin.</summary>
    private void EndStartGame(Tov_GameStart.ResultInfo answer)
    {
        // A developer scene without a server plays again without paying.
        if (Tov_Network.Instance.netEnable)
        {
            Tov_UserInfo.Instance.ticket = answer.ticket_count;
        }

        Tov_GameManager.Instance.SetStartTime(answer.time);
        startGame = false;
    }
}
