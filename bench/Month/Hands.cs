using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Hollin.TovRPG;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>
/// Touches the screen and presses the back key for the player. It waits for what the player wants to touch, scrolls to it, and closes whatever comes
/// in between.
/// </summary>
internal sealed class Hands(GameRun game)
{
    /// <summary>The seconds between two looks at the screen.</summary>
    private const float Glance = 0.1f;

    /// <summary>The seconds after which waiting in vain counts as a dead end.</summary>
    private const float Patience = 30;

    /// <summary>The seconds that a screen may need to slide in or to answer a touch.</summary>
    private const float Settling = 0.6f;

    /// <summary>The longest way of a single drag, in units of the screen.</summary>
    private const float LongestDrag = 240;

    /// <summary>The number of last touches that are reported with a dead end.</summary>
    private const int RememberedTouches = 5;

    /// <summary>The seconds for which a list is held still after a drag, so that it doesn't glide on.</summary>
    private const float Holding = 0.2f;

    /// <summary>The seconds that a person needs in a menu to find the next thing to touch.</summary>
    private const float Thinking = 0.4f;

    /// <summary>The buttons that dismiss announcements which are no popups, such as a promotion in the arena.</summary>
    private static readonly string[] Dismissals =
        ["ok", "understood", "closeSeason", "closeResult", "closeDraw", "skipDraw", "turnAll", "GachaSpecial/goOn", "chapterClear/button"];

    private readonly Queue<string> lastTouches = new();

    /// <summary>The time by which every visit has ended, unless the player repeats something that has no effect.</summary>
    private readonly DateTime closingTime = game.Now + (3 * Visit.Length);

    /// <summary>Runs with every touch, so that one can follow what the player does.</summary>
    public Action<string>? Trace { get; init; }

    public Stage Stage => game.Stage;

    public Tov_GameManager.Scene Scene => game.Scene;

    public Tov_Popup? TopPopup
    {
        get
        {
            Tov_PopupFrame? top = Tov_MessageManager.InstanceOrNone?.popupFrame.FirstOrDefault(static frame => frame.Exists());
            return top?.popupObject?.Get<Tov_Popup>();
        }
    }

    /// <summary>The story or the guide that is talking, or null.</summary>
    private static Tov_StoryUI? Story =>
        Tov_TutorialManager.InstanceOrNone?.StoryUI is { IsDestroyed: false, Node.IsActive: true } story ? story : null;

    /// <summary>
    /// Whether the game is loading or waiting for its server, or the curtain "toWorld" hides a change of menus. While a story or a pause stops the clock,
    /// requests stay in the queue, so nobody waits for them.
    /// </summary>
    private bool IsWaiting => BusySign.IsShown
        || (Stage.Clock.Scale > 0 && !game.IsNetworkIdle)
        || Stage.FindNode("loading") != null
        || Stage.FindNode("toWorld") != null;

    /// <summary>An active object by its name, path or text, as in a tour.</summary>
    public Node? Find(string target) => NodeFinder.Find(Stage, target);

    public bool CanTouch([NotNullWhen(true)] Node? node) => node is { IsDestroyed: false, IsActive: true } && NodeFinder.ObstacleTo(Stage, node) == null;

    /// <summary>Lets the game run for some seconds.</summary>
    public void Pass(float seconds)
    {
        Stage.RunSeconds(seconds);
        if (game.Now > closingTime)
        {
            throw DeadEnd("goes round in circles");
        }
    }

    /// <summary>Waits without touching anything.</summary>
    public void Await(string what, Func<bool> holds) => Repeat(what, () => !IsWaiting && holds(), static () => { });

    /// <summary>Waits until the game has loaded everything and has all its answers.</summary>
    public void Settle() => Await("the game to answer", static () => true);

    /// <summary>Does a step again and again, whenever the game is ready for one, until the goal is reached.</summary>
    public void Repeat(string goal, Func<bool> isReached, Action step)
    {
        for (DateTime end = game.Now.AddSeconds(Patience); !isReached(); Pass(Glance))
        {
            if (game.Now > end)
            {
                throw DeadEnd($"waited in vain for {goal}");
            }

            if (!IsWaiting)
            {
                step();
            }
        }
    }

    public void Tap(string target) => Tap(target, () => Find(target));

    public void Tap(Node node) => Tap(node.Path, () => node);

    /// <summary>Taps the cell of a list that shows something.</summary>
    /// <param name="part">The name of a button inside the cell, if that is to be tapped.</param>
    public void TapCell<TCell>(CellList list, Func<TCell, bool> shows, string? part = null)
        where TCell : Component
    {
        Tap($"a cell of {list.Node.Path}", FindCell);

        Node? FindCell()
        {
            Node? cell = list.Cells<TCell>().FirstOrDefault(shows)?.Node;
            return part == null ? cell : cell?.FindBelow(part);
        }
    }

    /// <summary>Taps something as soon as it is there, can be reached and stands still.</summary>
    public void Tap(string name, Func<Node?> find) => TapUntil(name, find, isDone: null);

    public void TapUntil(string target, Func<bool> isDone) => TapUntil(target, () => Find(target), isDone);

    /// <summary>Taps something until that has had its effect. Screens ignore touches while they play an animation.</summary>
    /// <param name="name">The name of what is tapped, for the report of a dead end.</param>
    /// <param name="find">Finds what is tapped.</param>
    /// <param name="isDone">Whether the tap has had its effect. Without it a single tap is enough.</param>
    public void TapUntil(string name, Func<Node?> find, Func<bool>? isDone)
    {
        bool isTapped = false;
        var aim = new Aim();
        Repeat($"a touch on {name}", () => isDone?.Invoke() ?? isTapped, () =>
        {
            Node? node = find();
            if (!CanTouch(node))
            {
                // The player scrolls to it, and after a while closes what may lie over it.
                bool hasActed = ScrollTo(node) || (aim.HasWaited && MakeWayTo(node));
                aim.Wait(hasActed);
            }
            else if (!aim.IsSteady(NodeFinder.PointOf(node)))
            {
                aim.Wait(hasActed: false);
            }
            else
            {
                Touch(node);
                isTapped = true;
                aim = new Aim();
                Stage.RunUntil(isDone ?? (static () => true), (int)(Settling / Clock.FrameTime));
            }
        });
    }

    /// <summary>Waits for a popup that the player has asked for.</summary>
    public TPopup Popup<TPopup>()
        where TPopup : Tov_Popup
    {
        Repeat(typeof(TPopup).Name, () => TopPopup is TPopup, () => Dismiss());
        return (TPopup)TopPopup!;
    }

    /// <summary>Says yes to a popup's question and waits for the server's answer.</summary>
    public void Confirm<TPopup>()
        where TPopup : Tov_Popup
    {
        Tap(Popup<TPopup>().btnOk!.Node);
        Settle();
    }

    /// <summary>Touches the first of these that can be touched. Returns false if there is none.</summary>
    public bool TouchFirst(params IEnumerable<Node?> nodes)
    {
        if (nodes.FirstOrDefault(CanTouch) is not { } first)
        {
            return false;
        }

        Touch(first);
        return true;
    }

    public void PressBack()
    {
        Note(TopPopup is { } popup ? $"the back key on {popup.GetType().Name}" : "the back key");
        Stage.Input.PressBack();
        Pass(Thinking);
    }

    /// <summary>Closes the uppermost popup, story or announcement. Returns false if there is none.</summary>
    public bool Dismiss()
    {
        if (ReadOn() || CloseAnnouncement())
        {
            return true;
        }

        if (TopPopup == null)
        {
            return false;
        }

        PressBack();
        return true;
    }

    /// <summary>Skips a story, reads a guide's line or touches what the guide has circled. Returns false if nobody is talking.</summary>
    public bool ReadOn() => Story is { } story
        && TouchFirst(story.skipButton, story.dialogPanel.Node.FindBelow("page"), story.tutorialMask.maskCircle);

    /// <summary>Reads the guide and closes the announcements with which a screen has opened.</summary>
    public void HearOut()
    {
        do
        {
            Settle();
            Repeat("the guide to end", static () => Story == null, () => Dismiss());
        }
        while (CloseAnnouncement());
    }

    /// <summary>Tells what the player wanted, what it did last and what it could touch now.</summary>
    public PlaytestException DeadEnd(string what)
    {
        IEnumerable<string> reachable = Stage.Roots
            .SelectMany(static root => root.GetAllBelow<Button>())
            .Select(static button => button.Node)
            .Where(CanTouch)
            .Select(static node => $"{node.Parent?.Name}/{node.Name}")
            .Distinct();
        string touched = string.Join("\n    ", lastTouches);
        return new PlaytestException(
            $"The player {what} in scene {Scene}.\n  Last touches: {touched}\n  Within reach: {string.Join(", ", reachable)}");
    }

    private void Touch(Node node)
    {
        Note(node.Path);
        Stage.Tap(node);

        // In a battle everybody knows the buttons, and is in a hurry.
        bool isInBattle = Tov_SceneController.InstanceOrNone != null;
        if (!isInBattle)
        {
            Pass(Thinking);
        }
    }

    /// <summary>Closes what lies over an object. A popup stays open if the object is in it.</summary>
    private bool MakeWayTo(Node? node)
    {
        bool isInTopPopup = node is { IsActive: true } && node.GetAbove<Tov_Popup>() == TopPopup;
        return isInTopPopup ? ReadOn() || CloseAnnouncement() : Dismiss();
    }

    private bool CloseAnnouncement() => TouchFirst(Dismissals.Select(Find).Where(static button => button?.GetAbove<Tov_Popup>() == null));

    /// <summary>
    /// Drags the list in which an object lies towards it, and lets go without a flick. Returns false if that can't bring the object any closer.
    /// </summary>
    private bool ScrollTo(Node? node)
    {
        if (node is not { IsActive: true } || node.GetAbove<ScrollView>() is not { } list)
        {
            return false;
        }

        Vector2 middle = NodeFinder.PointOf(list.Node);
        Vector2 away = (middle - NodeFinder.PointOf(node)) * (list.Vertical ? Vector2.UnitY : Vector2.UnitX);
        float shortestDrag = 3 * Stage.Input.DragThreshold;
        if (away.Length() < shortestDrag || Stage.Input.WidgetAt(middle)?.Node.GetAbove<ScrollView>() != list)
        {
            return false;
        }

        Vector2 direction = Vector2.Normalize(away), end = middle + (direction * Math.Min(away.Length(), LongestDrag));

        // The list takes the drag once the pointer is beyond the threshold, and follows it from there.
        Vector2 beyondThreshold = middle + (direction * 2 * Stage.Input.DragThreshold);
        Stage.Input.PointerDown(middle);
        foreach (Vector2 point in (Vector2[])[beyondThreshold, end])
        {
            Stage.RunFrame();
            Stage.Input.PointerMove(point);
        }

        Stage.RunSeconds(Holding);
        Stage.Input.PointerUp(end);
        return true;
    }

    private void Note(string touch)
    {
        Trace?.Invoke(touch);
        lastTouches.Enqueue(touch);
        if (lastTouches.Count > RememberedTouches)
        {
            lastTouches.Dequeue();
        }
    }

    /// <summary>Waits for the moment to tap something. What still slides would be missed.</summary>
    private sealed class Aim
    {
        /// <summary>Where it stood at the last look.</summary>
        private Vector2? lastPoint;

        /// <summary>The seconds since the player last did something.</summary>
        private float idle;

        /// <summary>Whether the player has waited for as long as a screen may need.</summary>
        public bool HasWaited => idle > Settling;

        /// <summary>Whether it stands still between two looks. After a while the player taps even what never does.</summary>
        public bool IsSteady(Vector2 point)
        {
            bool isSteady = lastPoint is { } last && (Vector2.Distance(last, point) < 1 || HasWaited);
            lastPoint = point;
            return isSteady;
        }

        /// <param name="hasActed">Whether the player did something else in the meantime.</param>
        public void Wait(bool hasActed) => idle = (hasActed ? 0 : idle) + Glance;
    }
}
