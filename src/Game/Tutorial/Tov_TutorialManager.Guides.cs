using Stagecraft;

namespace Hollin.TovRPG;

// How guides begin and end.
public sealed partial class Tov_TutorialManager
{
    /// <summary>The guides that a mode starts at its first opening, each with the flag that says that the mode was introduced.</summary>
    public static readonly IReadOnlyDictionary<TutorialType, TutorialType> ModeGuides = new Dictionary<TutorialType, TutorialType>
    {
        [TutorialType.Pvp] = TutorialType.pvp_End,
        [TutorialType.WeekDungeon] = TutorialType.WeekDungeon_End,
    };

    [State]
    public Tov_TutorialGuide guide;

    [State]
    public TutorialDialog? dialogObject;

    /// <summary>The line that was shown last.</summary>
    [State]
    public TutorialDialog.Param? dialogData;

    /// <summary>The lines of a sheet, which is numbered like its guide.</summary>
    public List<TutorialDialog.Param> GetDialogData(int type)
    {
        dialogObject ??= Tov_AssetLoader.Instance.GetAssetFromFile<TutorialDialog>("data", nameof(TutorialDialog));
        return dialogObject?.Rows(type) ?? [];
    }

    /// <param name="type">The sheet.</param>
    /// <param name="step">The line, counted from 1.</param>
    /// <param name="closeAction">Runs when the player has closed it.</param>
    public void ShowDialogBox(int type, int step, Action closeAction)
    {
        dialogData = GetDialogData(type)[step - 1];
        StoryUI!.actionClosetBox = closeAction;
        StoryUI.ShowDialog(dialogData);
    }

    /// <summary>Starts the main guide of a step, if the player stands at that step.</summary>
    /// <param name="type">The step.</param>
    /// <param name="restart">Whether it begins by its <see cref="Tov_Guide.Restart"/>, which shows the first line too.</param>
    public void StartTutorialGuide(TutorialType type, bool restart)
    {
        if (type == curTutorialType)
        {
            ShowUI();
            tutorialStart = true;
            guide.restart = restart;
            guide.SetTutorial(type);
        }
    }

    /// <summary>Starts the guide of a mode, whether the player has seen it or not.</summary>
    public void StartContentsGuide(TutorialType type)
    {
        ShowUI();
        tutorialStart = true;
        guide.restart = false;
        guide.SetTutorialContents(type);
    }

    /// <summary>Starts one of the <see cref="ModeGuides"/> for a player who is new to its mode. Call it before the mode's flag is set.</summary>
    public void OfferContentsGuide(TutorialType type)
    {
        string seen = PreferenceKey.GuideSeen(type);
        if (!CheckContentsTutorial((int)ModeGuides[type]) && Stage.Preferences.GetInt(seen) == 0)
        {
            StartContentsGuide(type);
            Stage.Preferences.Set(seen, 1);
        }
    }

    /// <summary>Ends a guide. The main guide ends with it, at whatever step it was.</summary>
    /// <param name="type">The guide that ends. It makes no difference.</param>
    public void EndTutorialGuide(TutorialType type)
    {
        Conclude();
        SendTutorialType();
    }

    /// <summary>Asks whether the player wants to skip the main guide.</summary>
    public void TutorialForceEnd()
    {
        if (StoryUI is not { } overlay || overlay.noticePopup.Exists())
        {
            return;
        }

        // The guide rests while the question is open, so that the back key can close it.
        overlay.ShowNoticePopup(EndTutorialForce);
        tutorialStart = false;
        overlay.noticePopup?.Get<Tov_Popup>()?.closed = () => tutorialStart = IsLeading;
    }

    /// <summary>Ends the main guide, which the player has skipped.</summary>
    public void EndTutorialForce()
    {
        Conclude();

        // This saves the same as SendTutorialType() does, but also takes over the server's answer. That is safe, since no step follows this one.
        SendTutorialType(WriteStep());
    }

    /// <summary>Takes the overlay away and stops whoever was talking on it. The step of the main guide stays as it is.</summary>
    public void Dismiss()
    {
        guide.StopRoutines();
        storyUI?.Node.SetActive(false);
        tutorialStart = false;
    }

    /// <summary>
    /// Ends the main guide. The gifts are asked for before the step is saved. So a player who loses the connection in between ends the guide again,
    /// and gets them then.
    /// </summary>
    private void Conclude()
    {
        if (IsLeading)
        {
            GetTutorialReward();
        }

        curTutorialType = TutorialType.End;
        Dismiss();
    }
}
