using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The scene for a stage of the campaign.</summary>
public sealed class Tov_SceneStage() : BattleScene("Stage", Tov_SceneGameType.Scenario)
{
    /// <summary>Whether the request of <see cref="StartGame"/> still waits for its answer.</summary>
    public bool startGame;

    /// <summary>Whether that request has failed: the server has refused it, or no answer has come.</summary>
    public bool startRefused;

    /// <summary>Asks the server for the same stage again. The battle waits for the answer, and then loads the stage or leaves.</summary>
    public void StartGame()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_ScenarioManager campaign = player.scenarioManager;
        startGame = true;
        startRefused = false;

        // The server counts chapters and stages from 1. The friend's key is always 1: nobody helps on a stage, and the server doesn't read it.
        var stage = new Tov_GameStart.userData
        {
            chapter_no = campaign.CurSelectChapter + 1,
            stage_no = campaign.CurSelectStage + 1,
            friend_key = 1,
        };

        // The loading screen shows that the player must wait, and the message below is enough if the request fails.
        player.Ask(
            new Tov_GameStart { data = stage },
            apply: EndStartGame,
            failed: _ =>
            {
                startGame = false;
                startRefused = true;
                Popups.Toast(Tov_Language.STR("Text_start_failed"));
            },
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
