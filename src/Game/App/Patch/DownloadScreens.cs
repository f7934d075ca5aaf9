using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Offers a download and tells its size in megabytes.</summary>
public sealed class Tov_Popup_DownLoad : Component
{
    public Text sizeText;
    public Button btnClose;
    public Button btnOk;

    [State]
    public Action? actionClose, actionOk;

    /// <param name="downSize">Megabytes.</param>
    public void SetPopup(float downSize)
    {
        sizeText.Value = string.Create(CultureInfo.InvariantCulture, $"{downSize:0.00}MB");
        Bind(btnClose, () => actionClose?.Invoke());
        Bind(btnOk, () => actionOk?.Invoke());
        btnOk.Keys = ButtonKeys.Enter;
        Node.SetActive(true);
    }

    public void ClosePopup() => Node.SetActive(false);

    private void Bind(Button button, Action action)
    {
        button.Click.Clear();
        button.Click.Add(ClosePopup);
        button.Click.Add(action);
    }
}

/// <summary>The part of the title's screen that shows a running download.</summary>
public sealed class Tov_PatchGameUI : Component
{
    public Tov_UpdateDownloadUI downloadUI;

    /// <summary>Runs when the download has ended, even if it has failed.</summary>
    [State]
    public Action? CompleteAction;

    /// <summary>Starts the download and shows it.</summary>
    public void FileDownLoad()
    {
        downloadUI.Node.SetActive(true);
        downloadUI.actionComplete = DownLoadComplete;
        downloadUI.SetUI(Tov_GameManager.Instance.strVersion);
    }

    public void DownLoadComplete()
    {
        downloadUI.Node.SetActive(false);
        CompleteAction?.Invoke();
    }
}

/// <summary>Starts a download and shows how far it is.</summary>
public sealed class Tov_UpdateDownloadUI : Component
{
    public Text? downloadInfo;
    public Text? fileProgress;

    /// <summary>Fills as the whole download comes in.</summary>
    public Picture? gauge;

    [State]
    public Action? actionComplete;

    private static Tov_PatchManager Patch => Tov_GameManager.Instance.PatchManager;

    /// <summary>Starts the download, unless one is running, and shows how far it is.</summary>
    /// <param name="version">The client's version, for the caption.</param>
    public void SetUI(string version)
    {
        downloadInfo?.Value = Tov_Language.STR("title_download", version);
        StartRoutine(Run());
    }

    /// <param name="progress">The part of the present file that has come, from 0 to 1.</param>
    public void DownloadProgress(float progress)
    {
        float whole = Patch.WholeProgress(progress);
        gauge?.Fill = whole;

        if (fileProgress != null)
        {
            // When all files are there and only have to be unpacked, there is nothing to count.
            string files = $"{Patch.progressCount}/{Patch.progressTotal}";
            string part = (whole * 100).ToString("0.0", CultureInfo.InvariantCulture);
            fileProgress.Value = Patch.progressTotal > 0 ? Tov_Language.STR("value_menu_filedownload_0", files, part) : "";
        }
    }

    private IEnumerator<Wait> Run()
    {
        // A download that was begun in the options may still be running.
        if (!Patch.patchStart)
        {
            Patch.DowloadStart();
        }

        // The number of files is known only once the download has begun.
        DownloadProgress(0);
        Patch.downloadProgress = DownloadProgress;
        yield return Wait.Until(static () => Patch.patchDone);
        actionComplete?.Invoke();
    }
}
