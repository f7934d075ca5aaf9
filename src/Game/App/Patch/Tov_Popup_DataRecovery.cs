using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Downloads all content again. The new content is used from the next start of the program.</summary>
public sealed class Tov_Popup_DataRecovery : Tov_Popup
{
    public Text info;

    /// <summary>Runs after the download, to end the program.</summary>
    [State]
    public Action? actionClose;

    /// <summary>How many files the download has, and which one is on its way, from 0.</summary>
    [State]
    public int fileCount, fileIndex;

    /// <summary>The part of the whole download that has come, from 0 to 1. Each file counts the same, however large it is.</summary>
    [State]
    public float rate;

    private static Tov_PatchManager Patch => Tov_GameManager.Instance.PatchManager;

    /// <summary>Offers the download, or shows the one that the player has begun before.</summary>
    public override void SetPopup()
    {
        btnClose?.Node.SetActive(false);
        if (Patch.patchStart)
        {
            DataDownLoad();
        }
    }

    public void DataDownLoad() => StartRoutine(Run());

    public void DownloadBegin(int index) => fileIndex = index;

    public void DownloadProgress(float progress)
    {
        rate = fileCount > 0 ? (fileIndex + progress) / fileCount : 0;
        info.Value = string.Create(CultureInfo.InvariantCulture, $"{rate * 100:0.0}%");
    }

    /// <summary>Tells the player that the download goes on after the back key has closed the popup, and later that it has ended.</summary>
    public override void Back()
    {
        if (Patch.patchStart)
        {
            Popups.Toast(Tov_Language.STR("value_menu_filedownload_goes_on"));
            Tov_GameManager.Instance.StartRoutine(TellEnd());
        }
    }

    protected override void PressOk() => DataDownLoad();

    protected override void PressClose() => actionClose?.Invoke();

    /// <summary>Waits for the end of the download. If the player has opened the popup again or gone to the title, these tell of it.</summary>
    private static IEnumerator<Wait> TellEnd()
    {
        yield return Wait.Until(static () => !Patch.patchStart);
        Stage stage = Tov_GameManager.Instance.Stage;
        if (stage.Find<Tov_Popup_DataRecovery>() == null && stage.Find<Tov_TitleUI>() == null)
        {
            // Whoever has closed the popup several times still reads this only once.
            string text = Tov_Language.STR(Patch.Problem == PatchProblem.None ? "value_menu_filedownload_later" : Patch.ProblemText);
            Popups.Toast(text, subject: nameof(TellEnd));
        }
    }

    private IEnumerator<Wait> Run()
    {
        ShowChoice(false);

        // A game that plays with the program's own packages has downloaded nothing that could be damaged.
        if (Tov_AssetLoader.Instance.downloadAsset)
        {
            bool isUnderWay = Patch.patchStart;
            if (isUnderWay)
            {
                // The player has closed the popup and opened it again, so it goes on with the same download.
                fileCount = Patch.progressTotal;
                fileIndex = Patch.progressCount - 1;
            }
            else
            {
                fileCount = Patch.ForcePatchAllFile();
            }

            Patch.actionBeginDownload = DownloadBegin;
            Patch.downloadProgress = DownloadProgress;

            // No more progress is reported once the last file has come, so a popup that is opened again then would still ask its question.
            DownloadProgress(0);
            if (!isUnderWay && Patch.Problem == PatchProblem.None)
            {
                Patch.DowloadStart();
            }

            yield return Wait.Until(static () => !Patch.patchStart);
        }

        if (Patch.Problem == PatchProblem.None)
        {
            info.Value = Tov_Language.STR("value_menu_filedownload_2");
            btnClose?.Node.SetActive(true);
        }
        else
        {
            info.Value = Tov_Language.STR(Patch.ProblemText);
            ShowChoice(true);
        }
    }

    /// <summary>Shows or hides the two buttons with which the player begins the download or leaves it.</summary>
    private void ShowChoice(bool shown)
    {
        btnOk?.Node.SetActive(shown);
        btnCancel?.Node.SetActive(shown);
    }
}
