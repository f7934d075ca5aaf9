using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The choice among the five towers, which lies over the world's map. All its arrays have the order of the towers' numbers.</summary>
public sealed class Tov_TowerSelectPage : Component
{
    /// <summary>The covers of towers that aren't unlocked yet, and those of towers that are closed this week.</summary>
    public Node[] openLock = [], weekLock = [];

    /// <summary>Say of a locked tower that it would be closed this week anyway, so that nobody hurries to unlock it.</summary>
    public Node[] alsoClosed = [];

    /// <summary>The towers' cards, each of which is a button.</summary>
    public Button[] btnSelect = [];

    /// <summary>The pictures on the cards that look like a button. They show on towers that can be chosen.</summary>
    public Node[] selectImage = [];

    /// <summary>The welcome at the first visit.</summary>
    public Node contentsUnlock;

    /// <summary>Runs when the player has chosen a tower.</summary>
    [State]
    public Action? actionSelectMode;

    /// <summary>Whether the player has unlocked each tower, and whether it can be played this week.</summary>
    [State]
    public bool[] isOpen = [], isWeek = [];

    /// <summary>The day for which it is known which towers are open, and the day of the last question. Its answer may come after midnight.</summary>
    private DateTime loadedOn, askedOn;

    /// <summary>Tells the open page that a new day has begun, and perhaps another week.</summary>
    private readonly Renewal renewal = new();

    /// <summary>
    /// Whether it is known which towers are open. That holds for a day, since another week may begin at midnight. A tower is unlocked only by a battle, after
    /// which this page is made anew and asks again.
    /// </summary>
    public bool isLoad => loadedOn == Stage.Clock.Now.Date;

    public void OpenPage()
    {
        renewal.Restart();
        if (isLoad)
        {
            SetModeInfo();
        }
        else
        {
            askedOn = Stage.Clock.Now.Date;
            this.Ask(new Tov_NetTopList(), show: ResultTopList);
        }
    }

    public void ResultTopList(Tov_NetTopList.ResultInfo list)
    {
        isOpen = [true, list.open_fire > 0, list.open_light > 0, list.open_water > 0, list.open_dark > 0];
        isWeek = [true, list.fire > 0, list.light > 0, list.water > 0, list.dark > 0];
        loadedOn = askedOn;
        SetModeInfo();
    }

    /// <summary>Shows which towers can be chosen, and opens the page.</summary>
    public void SetModeInfo()
    {
        foreach ((int tower, Button button) in btnSelect.Index())
        {
            openLock[tower].SetActive(!isOpen[tower]);
            weekLock[tower].SetActive(isOpen[tower] && !isWeek[tower]);
            alsoClosed[tower].SetActive(!isOpen[tower] && !isWeek[tower]);
            button.Interactable = isOpen[tower] && isWeek[tower];
            selectImage[tower].SetActive(button.Interactable);
        }

        // This call also records the visit.
        bool isFirstVisit = Tov_TutorialManager.Instance.IntroduceMode(TutorialType.Tower_End);

        // A welcome that is still being read at midnight stays.
        contentsUnlock.SetActive(isFirstVisit || contentsUnlock.IsActive);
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

    /// <summary>Closes the welcome if it is open, and otherwise the page.</summary>
    public void Back() => (contentsUnlock.ActiveSelf ? contentsUnlock : Node).SetActive(false);

    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            OpenPage();
        }
    }
}
