using Stagecraft;

namespace Hollin.TovRPG;

// Before the login: what the server says about versions, and the content that belongs to it. The steps are RequestVersion, CheckPatch and CheckDownSize.
// If something is missing, DownloadRestart offers it and FileDownLoad fetches it. DownLoadComplete leads on to the login.
public sealed partial class Tov_TitleUI
{
    /// <summary>The seconds until the server is asked again.</summary>
    private const float RetryDelay = 2;

    /// <summary>The size of the offered download in megabytes.</summary>
    [State]
    public float downloadSize;

    /// <summary>Asks the server for the newest versions and the addresses of the servers.</summary>
    public void RequestVersion() => this.Ask(
        new Tov_NetVersionCheck { data = new() { client_version = Manager.versionCode } },
        show: ResultVersion,
        failed: code => TellText(WhyNoVersion(code), RestartVersionCheck),
        busy: false,
        quiet: true);

    public void ResultVersion(Tov_NetVersionCheck.ResultInfo answer)
    {
        Manager.serverVersionCode = answer.server_version;
        Manager.versionStatus = answer.version_result;
        Manager.cdnVersion = answer.cdn_version;
        Tov_Network.Instance.serverURL = answer.server_url;
        Manager.PatchManager.url = answer.cdn_url;
        if (Tov_AssetLoader.Instance.downloadAsset)
        {
            CheckPatch();
        }
        else
        {
            DownLoadComplete();
        }
    }

    public void RestartVersionCheck() => StartRoutine(RequestVersionDelay());

    /// <summary>Finds out which content is missing. A download that was begun in the options comes to its end first.</summary>
    public void CheckPatch()
    {
        Tov_PatchManager patch = Manager.PatchManager;
        if (patch.patchStart)
        {
            ShowDownload(CheckPatch);
            return;
        }

        patch.actionCheckDownSize = CheckDownSize;
        patch.actionCheckFailed = TellPatchProblem;
        patch.CheckFileInfo();
    }

    /// <param name="size">Megabytes that are missing.</param>
    public void CheckDownSize(float size)
    {
        if (size != 0)
        {
            // The publisher's statistics count downloads. Nobody has logged in yet.
            Manager.ZPSDK.AfSendEvent("af_download_start", who: "0");
            downloadSize = size;
            DownloadRestart();
        }
        else if (Manager.PatchManager.IsUnfinished)
        {
            // Everything is there, but not unpacked.
            FileDownLoad();
        }
        else
        {
            DownLoadComplete();
        }
    }

    /// <summary>Offers the download, and offers it again to somebody who has turned it down. There is no way around it.</summary>
    public void DownloadRestart()
    {
        downloadPopup.actionOk = FileDownLoad;
        downloadPopup.actionClose = CancelDownLoad;
        downloadPopup.SetPopup(downloadSize);
    }

    /// <summary>Asks whether to quit, since the game can't be played without the download. Whoever doesn't quit gets the offer again.</summary>
    public void CancelDownLoad()
    {
        noticePopup.actionOk = Stage.Device.Quit;
        noticePopup.actionClose = DownloadRestart;
        noticePopup.AskBefore(Tov_Language.STR(MessageKey.QuitWithoutDownload), "Text_title_quit");
    }

    public void FileDownLoad() => ShowDownload(LeaveDownload);

    /// <summary>Goes on to the login, now that all content is there.</summary>
    public void DownLoadComplete()
    {
        // The publisher's statistics expect this at every start, even if nothing was missing.
        Manager.ZPSDK.AfSendEvent("af_download_finish", who: "0");
        Login();
    }

    /// <summary>Starts the download, unless one is running, and shows how far it is.</summary>
    /// <param name="ended">Runs when the download has ended, even if it has failed.</param>
    private void ShowDownload(Action ended)
    {
        patchGameUI.Node.SetActive(true);
        patchGameUI.CompleteAction = () =>
        {
            patchGameUI.Node.SetActive(false);

            // Even a download that has failed may have replaced some packages.
            Tov_AssetLoader.Instance.ForgetPackages();
            ended();
        };
        patchGameUI.FileDownLoad();
    }

    /// <summary>Goes on after a download, or tells why it has failed.</summary>
    private void LeaveDownload()
    {
        if (Manager.PatchManager.Problem == PatchProblem.None)
        {
            DownLoadComplete();
        }
        else
        {
            TellPatchProblem();
        }
    }

    /// <summary>Tells why the download has failed, and then tries again. It goes on from what has already come.</summary>
    private void TellPatchProblem() => Tell(Manager.PatchManager.ProblemText, CheckPatch);

    /// <summary>Tells why the server hasn't named the versions.</summary>
    private string WhyNoVersion(int code) => code switch
    {
        Tov_NetErrorCode.CONNECTION_ERROR => Tov_Language.STR(MessageKey.ServerOutOfReach),
        Tov_NetErrorCode.NOT_STORED => StorageFault.OfSave(Stage).Text,
        _ => Tov_Language.STR(MessageKey.ServerFailed),
    };

    private IEnumerator<Wait> RequestVersionDelay()
    {
        yield return Wait.Seconds(RetryDelay);
        RequestVersion();
    }
}
