using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The rules of a mode whose end is reported to the server. The report waits for the network and is sent again until it is answered. A good answer
/// leads to the result screen; a refusal is explained and leads out of the battle.
/// </summary>
/// <typeparam name="TReport">The mode's end request.</typeparam>
public abstract class ReportedBattle<TReport>(Tov_SceneController controller) : Tov_GameScene(controller)
    where TReport : Tov_NetProtocol
{
    /// <summary>Game seconds between two messages while the device has no network.</summary>
    private const float NoticeTime = 30;

    /// <summary>Game seconds until a report that hasn't reached the server is sent again.</summary>
    private const float RetryTime = 5;

    /// <summary>Whether the fight is over, so that the speed stays at 1. Only modes in which a fight can run faster set it.</summary>
    public bool bGameEnd;

    protected Tov_ResultInfo resultInfo = new();

    /// <summary>The battle's report. It is null until the first attempt to send it.</summary>
    public TReport? Report { get; private set; }

    /// <summary>Ends the fight and reports it. A mode that fills in more of the result does so before it calls this.</summary>
    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        this.resultInfo = resultInfo;
        resultInfo.clear = clear;
        BeginReport();
    }

    /// <summary>Lets the battle run faster or at its usual speed, as long as it isn't over.</summary>
    public virtual void SpeedUP(bool on)
    {
        if (!bGameEnd)
        {
            sceneController.Stage.Clock.Scale = on ? FastSpeed : 1;
        }
    }

    /// <summary>Reports as soon as the network can be reached.</summary>
    public IEnumerator<Wait> CheckNetworkGameEnd()
    {
        Stage stage = sceneController.Stage;
        float lastNotice = stage.Clock.Time;
        while (stage.Device.Network() == Reach.None)
        {
            if (stage.Clock.Time - lastNotice > NoticeTime)
            {
                lastNotice = stage.Clock.Time;
                TellNoNetwork();
            }

            yield return Wait.Frame;
        }

        SendGameEnd(resultInfo.clear);
    }

    /// <summary>Sends the report. Every attempt sends the same one, so that the server can recognise one for which it has paid already.</summary>
    public void SendGameEnd(bool bWin)
    {
        if (Report == null)
        {
            Report = MakeReport(bWin);
            Report.ResultEvent(GameEndResult);
        }

        Report.Request(Tov_UserInfo.Instance.userKey);
    }

    /// <summary>Takes the answer to the report.</summary>
    public void GameEndResult(bool success)
    {
        if (!sceneController.Exists())
        {
            // The player has left meanwhile. The lobby loads what the battle has brought, if the report has arrived.
            return;
        }

        if (success)
        {
            TakeAnswer(Report!);
            sceneController.SetResultUI();
        }
        else if (Report!.ResultCode == Tov_NetErrorCode.CONNECTION_ERROR)
        {
            TellNoNetwork();
            sceneController.After(RetryTime, () => sceneController.StartRoutine(CheckNetworkGameEnd()));
        }
        else if (Report.ResultCode == Tov_NetErrorCode.NOT_STORED)
        {
            // The battle isn't lost: its report goes out again when the player has made room.
            Mishap fault = StorageFault.OfSave(sceneController.Stage);
            (fault with { OnRead = () => SendGameEnd(resultInfo.clear) }).Tell(sceneController.Stage);
        }
        else
        {
            // The conductor's GameEnd only leads out of the battle.
            ShowRefusal(Report.ResultCode, sceneController.GameEnd);
        }
    }

    /// <summary>The number in a report that proves a victory. It is 0 after a defeat.</summary>
    protected static int CheckValue(bool won) =>
        won ? VictoryProof.Of(Tov_UserInfo.Instance.level, Tov_UserInfo.Instance.heroInven.Count, Tov_GameManager.Instance.startGameTime) : 0;

    /// <summary>Begins to report when the fight is over. A mode that has something to do before that overrides it.</summary>
    protected virtual void BeginReport() => sceneController.StartRoutine(CheckNetworkGameEnd());

    /// <summary>Makes the report. It runs once in a battle, so it may also report to missions and reset counters.</summary>
    protected abstract TReport MakeReport(bool won);

    /// <summary>Carries a good answer into <see cref="resultInfo"/> and the player's state, before the result screen opens.</summary>
    protected abstract void TakeAnswer(TReport report);

    /// <summary>
    /// Tells the player why the server has refused the report. The battle is over, so <paramref name="leave"/> must run when the player has read it.
    /// </summary>
    protected virtual void ShowRefusal(int code, Action leave) => Tov_GameManager.Instance.NetErrorMessage(code, leave);

    private static void TellNoNetwork() => Popups.Toast(Tov_Language.STR(MessageKey.ResultWaitsForConnection));
}
