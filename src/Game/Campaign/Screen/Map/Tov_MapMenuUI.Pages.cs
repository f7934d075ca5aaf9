using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// The pages of the map, which lie side by side on a strip.
public sealed partial class Tov_MapMenuUI
{
    /// <summary>How fast the strip moves: at 6, a frame of a sixtieth of a second takes it on by a tenth of the way that is left.</summary>
    private const float ScrollPace = 6;

    /// <summary>The strip eases towards a point this far beyond its target, because easing alone would never arrive.</summary>
    private const float Beyond = 10;

    public Text chapterNumber;

    /// <summary>The land's name.</summary>
    public Text landName;

    public Picture nextButton, prevButton;

    /// <summary>The strip on which the pages lie.</summary>
    public Node chapterPanel;

    public Tov_ChapterUI[] chapterUI = [];

    /// <summary>The cover over a chapter that isn't open.</summary>
    public Node chapterLock;

    public Text? lockText;

    /// <summary>The distance between two pages, in units of the screen. The template <c>menuui/map</c> places them so.</summary>
    public float deltaX = 1256;

    /// <summary>The chapter in view, counted from 0, and the number of chapters.</summary>
    [State]
    public int curChapter, maxChapter;

    /// <summary>Whether the strip is moving.</summary>
    [State]
    public bool bScroll;

    /// <summary>Slides the strip, and loads the lands that can be seen.</summary>
    private Routine? scrolling, bringingLands;

    /// <summary>
    /// The chapters of the pages that can be seen, the one in view first. A wide window shows more of the map on the right. At either end of the map some of
    /// these chapters don't exist.
    /// </summary>
    private int[] VisibleChapters => [curChapter, curChapter + 1, curChapter - 1, curChapter + 2];

    public void NextChapter() => Turn(1);

    public void PrevChapter() => Turn(-1);

    /// <summary>Turns by one page towards a chapter.</summary>
    public void TurnTo(int chapter) => Turn(Math.Sign(chapter - curChapter));

    /// <summary>Turns the page.</summary>
    /// <param name="way">1 to the next chapter, -1 to the one before.</param>
    private void Turn(int way)
    {
        int wanted = curChapter + way;
        bool exists = wanted >= 0 && wanted < maxChapter;
        if (way == 0 || !exists)
        {
            return;
        }

        if (bScroll)
        {
            // The page before is still sliding in. It takes its place at once.
            JumpToPage();
            SetChapter();
        }

        // The airship stays on the page that is left, unless it was about to leave for the next land itself.
        bool wasLeaving = LeavesLand && Array.Exists(chapterUI, static page => page.moveShip);
        curChapter = wanted;
        ShadeNeighbours();
        ShowLock();
        sailing?.Stop();
        if (wasLeaving)
        {
            sailing = StartRoutine(Arrive());
        }

        // Nobody has to wait for the airship any more, on whichever page it was under way.
        Array.ForEach(chapterUI, static page => page.moveShip = false);
        Tov_SoundManager.Play(SoundId.PageTurn);
        scrolling = StartRoutine(Scroll(way));
    }

    /// <summary>Lets the strip slide by one page.</summary>
    private IEnumerator<Wait> Scroll(int way)
    {
        bScroll = true;
        yield return Wait.Frame;
        float x = chapterPanel.LocalPosition.X;

        // The next chapter lies on the right, so the strip moves to the left for it.
        float target = x - (deltaX * way);

        // Whichever way the strip moves, this is below 0 until it has reached the target.
        while ((target - x) * way < 0)
        {
            x = float.Lerp(x, target - (Beyond * way), Stage.Clock.Delta * ScrollPace);
            MoveStrip(x);
            yield return Wait.Frame;
        }

        EndSlide();
        SetChapter();
    }

    /// <summary>Puts the strip to the chapter in view at once, and stops it if it is sliding.</summary>
    private void JumpToPage()
    {
        scrolling?.Stop();
        EndSlide();
    }

    /// <summary>Ends the strip's movement, with the chapter in view exactly in its place.</summary>
    private void EndSlide()
    {
        bScroll = false;
        MoveStrip(-deltaX * curChapter);
    }

    private void MoveStrip(float x) => chapterPanel.LocalPosition = chapterPanel.LocalPosition with { X = x };

    /// <summary>Covers the chapter in view if it isn't open, and tells after how many stages it will be.</summary>
    private void ShowLock()
    {
        chapterLock.SetActive(Campaign.CurOpenChapter < curChapter);
        int stagesBefore = curChapter * Campaign.StageCountInChapter;
        lockText?.Value = Tov_Language.STR("value_map_lock", stagesBefore.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Shows the page with its neighbours, which look in at the sides of a wide window.</summary>
    private void SetChapter()
    {
        chapterNumber.Value = (curChapter + 1).ToString(CultureInfo.InvariantCulture);
        landName.Value = Tov_Language.STR_Data($"land_{curChapter + 1}");
        int[] visible = VisibleChapters;
        foreach ((int i, Tov_ChapterUI page) in chapterUI.Index())
        {
            page.SetStage(i);
            page.Node.SetActive(visible.Contains(i));
        }

        ShadeNeighbours();
        nextButton.Sprite = Arrow(curChapter + 1 == maxChapter);
        prevButton.Sprite = Arrow(curChapter == 0);
        bringingLands?.Stop();
        bringingLands = StartRoutine(BringLands());
    }

    /// <summary>Dims all pages but the one in view.</summary>
    private void ShadeNeighbours()
    {
        foreach (Tov_ChapterUI page in chapterUI)
        {
            page.shade.SetActive(page.chapter != curChapter);
        }
    }

    /// <summary>The picture of an arrow, which tells whether there is another page on its side.</summary>
    private static Sprite? Arrow(bool isEnd) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", isEnd ? "UI_Arrow01" : "UI_Arrow02");

    /// <summary>Loads the land of the page in view first, then those of its neighbours, one at a time.</summary>
    private IEnumerator<Wait> BringLands()
    {
        foreach (int i in VisibleChapters)
        {
            if (i >= 0 && i < chapterUI.Length)
            {
                yield return Wait.For(StartRoutine(chapterUI[i].LoadLand()));

                // To make a land is enough work for one frame.
                yield return Wait.Frame;
                if (i == curChapter && chapterUI[i].land is { } land)
                {
                    Tov_SoundManager.Instance.PlayMusic(land.tune, land.drums);
                }
            }
        }

        // Reads the stages' popup ahead, so that the first touch on a stage isn't kept waiting.
        Tov_AssetLoader.Instance.GetObjectFromFile("popup", nameof(Tov_PopupType.Popup_ScenarioSlot));
    }

    /// <summary>Opens the squad for the stage that the player hasn't won yet, wherever the map stands.</summary>
    public void OpenNextStage()
    {
        TurnToNextStage();

        // The airship may still be on its way there.
        chapterUI[curChapter].moveShip = false;
        chapterUI[curChapter].SelectStage(Campaign.NextStage % Campaign.StageCountInChapter);
    }

    /// <summary>Turns the map to the chapter of the next stage to win, and once more if the server has yet to tell how far the player is.</summary>
    public void TurnToNextStage()
    {
        // Until the server has answered, the next stage may be a wrong one. Then the map turns once more after the answer.
        turnsToNextStage = !bLoadScenario;
        int chapter = Campaign.NextStage / Campaign.StageCountInChapter;
        if (chapter != curChapter)
        {
            curChapter = chapter;
            JumpToPage();
            ShowLock();
            SetChapter();
        }
    }
}
