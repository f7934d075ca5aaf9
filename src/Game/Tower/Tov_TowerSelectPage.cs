using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The choice among the five towers, which lies over the world's map. All its arrays go by the tower's number.</summary>
public sealed class Tov_TowerSelectPage : Component
{
    /// <summary>They lie over a tower that isn't unlocked yet, and over one that is closed this week.</summary>
    public Node[] openLock = [], weekLock = [];

    public Button[] btnSelect = [];

    /// <summary>What looks like a button on each card.</summary>
    public Node[] selectImage = [];

    /// <summary>The welcome at the first visit.</summary>
    public Node contentsUnlock;

    /// <summary>Runs when the player has chosen.</summary>
    [State]
    public Action? actionSelectMode;

    [State]
    public bool[] isOpen = [], isWeek = [];

    private DateTime loadedOn;

    /// <summary>The locks are known. They hold for a day, since the week may change overnight.</summary>
    public bool isLoad => loadedOn == Stage.Clock.Now.Date;

    public void OpenPage()
    {
        if (isLoad)
        {
            SetModeInfo();
        }
        else
        {
            this.Ask(new Tov_NetTopList(), show: ResultTopList);
        }
    }

    public void ResultTopList(Tov_NetTopList.ResultInfo list)
    {
        isOpen = [true, list.open_fire > 0, list.open_light > 0, list.open_water > 0, list.open_dark > 0];
        isWeek = [true, list.fire > 0, list.light > 0, list.water > 0, list.dark > 0];
        loadedOn = Stage.Clock.Now.Date;
        SetModeInfo();
    }

    public void SetModeInfo()
    {
        foreach ((int tower, Button button) in btnSelect.Index())
        {
            openLock[tower].SetActive(!isOpen[tower]);
            weekLock[tower].SetActive(isOpen[tower] && !isWeek[tower]);
            button.Interactable = isOpen[tower] && isWeek[tower];
            selectImage[tower].SetActive(button.Interactable);
        }

        contentsUnlock.SetActive(Tov_TutorialManager.Instance.IntroduceMode(TutorialType.Tower_End));
        Node.SetActive(true);
    }

    public void OnSelectTowerMode(int tower)
    {
        OnClosePage();
        Tov_UserInfo.Instance.topManager.SelectTowerType = tower;
        actionSelectMode?.Invoke();
    }

    public void CloseContentsUnlock() => contentsUnlock.SetActive(false);

    public void OnClosePage() => Node.SetActive(false);

    /// <summary>The back key closes the welcome first.</summary>
    public void Back() => (contentsUnlock.ActiveSelf ? contentsUnlock : Node).SetActive(false);
}
