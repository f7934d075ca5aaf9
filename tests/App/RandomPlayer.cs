using System.Numerics;
using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.App;

/// <summary>Taps, drags, types and goes back without any plan, and writes down what looks wrong.</summary>
internal sealed partial class RandomPlayer(GameRun game, int seed)
{
    public const string Victory = "a victory", Defeat = "a defeat";

    /// <summary>Seconds of game time without anything to press after which a screen counts as a trap.</summary>
    private const float Patience = 60;

    /// <summary>Seconds for which a fight is only watched between two acts. Whoever presses all the time leaves each battle early.</summary>
    private const float Watching = 4;

    /// <summary>For a control behind which everything was tried: it ranks like one that was pressed this many times more.</summary>
    private const int DeadEnd = 12;

    /// <summary>Errors that players bring about by themselves. A refusal that its screen lists under "known" is no error and needs no line here.</summary>
    private static readonly string[] Fair =
    [
        "Tov_NetEventCoupon Error -2301",
        "Tov_NetAccountConnection Error -4015",

        // These players have downloaded nothing that could be repaired.
        "The list of the content",
    ];

    /// <summary>What leads to the next battle. Chance alone seldom finds the whole way.</summary>
    private static readonly string[] WayToBattle = ["world", "setOff", "stage", "start", "next"];

    private static readonly Type[] ScreenKinds = [typeof(Tov_MenuUI), typeof(Tov_SidePanel), typeof(Tov_Popup), typeof(Tov_GameScene)];

    private readonly Random random = new(seed);
    private readonly ControlMap map = new();
    private readonly Queue<string> last = new();
    private readonly HashSet<string> knownDifferences = [];
    private float idle;

    /// <summary>How often the client was compared with the server.</summary>
    public int Comparisons { get; private set; }

    public List<string> Faults { get; } = [];

    /// <summary>Class names of the menus, side panels, popups and battle modes that came up, and the ends of battles.</summary>
    public HashSet<string> Reached { get; } = [];

    /// <summary>All that <see cref="Reached"/> can hold. It is read from the game's classes, so a new screen is counted without a line here.</summary>
    public static string[] All =>
    [
        Victory,
        Defeat,
        .. typeof(Tov_MainUI).Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && Array.Exists(ScreenKinds, type.IsSubclassOf))
            .Select(static type => type.Name),
    ];

    public void Play(float minutes)
    {
        Errors.Allow(Fair);
        Watch(game.Stage);
        for (float left = minutes * 60; left > 0 && Faults.Count < 20;)
        {
            left -= Act();
            LookRound();
            CompareWithServer();
            if (idle > Patience)
            {
                Report($"nothing can be pressed for {Patience} s");
                idle = 0;
                Begin();
            }
        }
    }

    /// <summary>Does one thing and gives the seconds that it took.</summary>
    private float Act()
    {
        if (game.Scene != Tov_GameManager.Scene.Main && game.Stage.Find<Tov_ScenarioUI>() is { gameStart: true } && random.Next(6) > 0)
        {
            return Run(Watching);
        }

        Node[] choices = [.. Choices()];
        map.See(choices.Select(NameOf));
        if (choices.Length == 0 || random.Next(25) == 0)
        {
            if (choices.Length == 0 && random.Next(2) == 0)
            {
                // The title wants a touch anywhere.
                Note("middle");
                game.Stage.Input.PointerDown(game.Stage.Screen.Size / 2);
                Run(0.1f);
                game.Stage.Input.PointerUp(game.Stage.Screen.Size / 2);
            }
            else if (choices.Length > 0 || random.Next(4) == 0)
            {
                // Mostly a player waits for a screen that is on its way, instead of turning round before it shows.
                Note("back");
                map.Leave();
                game.Stage.Input.PressBack();
            }

            float waited = Run(0.5f);
            idle = choices.Length == 0 ? idle + waited : 0;
            return waited;
        }

        idle = 0;
        Node target = Pick(choices);
        Note(NameOf(target));
        Vector2 point = NodeFinder.PointOf(target);
        game.Stage.Input.PointerDown(point);
        float time = Run(0.1f);
        if (random.Next(6) == 0)
        {
            point += new Vector2(random.Next(-300, 301), random.Next(-200, 201));
            game.Stage.Input.PointerMove(point);
            time += Run(0.1f);
        }

        game.Stage.Input.PointerUp(point);
        if (target.Get<InputField>() is { } field)
        {
            for (int left = field.Value.Length; left > 0; left--)
            {
                game.Stage.Input.Press(EditKey.Back);
            }

            game.Stage.Input.Type(random.Next(4) > 0 ? $"별담{random.Next(1000)}" : "' OR 1=1 --");
        }

        // Often too early for the screen that comes, as an impatient player is.
        return time + Run(random.Next(3) == 0 ? 2 : 0.1f);
    }

    private IEnumerable<Node> Choices() => game.Stage.Roots
        .SelectMany(static root => root.GetAllBelow<Control>())
        .Where(static control => control is { IsUsable: true, IsEnabled: true } and not ScrollView and not Scrollbar)
        .Select(static control => control.Node)
        .Concat(OnTheSea())
        .Where(node => NodeFinder.WhyNot(game.Stage, node) == null);

    /// <summary>The guild war's ships and ranges take presses without being controls.</summary>
    private IEnumerable<Node> OnTheSea() => game.Stage.Find<Tov_WarMap>() is { } sea
        ? sea.Node.GetAllBelow<Component>().Where(static component => component is Tov_WarShip or Tov_RangeCell).Select(static component => component.Node)
        : [];

    /// <summary>Mostly the shortest known way to a control that was never pressed, so that new screens are found by themselves; else the way to a battle, or any.</summary>
    private Node Pick(Node[] choices)
    {
        Node[] wanted = random.Next(8) switch
        {
            0 => choices,
            1 or 2 => [.. choices.Where(static node => WayToBattle.Contains(EndNumber().Replace(node.Name, "")))],
            _ => [.. choices.GroupBy(node => Staleness(NameOf(node))).MinBy(static group => group.Key)!],
        };
        Node target = wanted.Length > 0 ? wanted[random.Next(wanted.Length)] : choices[random.Next(choices.Length)];
        map.Press(NameOf(target));
        return target;
    }

    /// <summary>Lower is more promising. Presses count too, so that a way to a control that has gone isn't tried for ever.</summary>
    private int Staleness(string control) => (map.StepsToUntried(control) ?? DeadEnd) + map.PressesOf(control);

    private float Run(float seconds)
    {
        bool mustBegin = false;
        void Quit() => mustBegin = true;
        game.Stage.Device.QuitAsked += Quit;
        game.Stage.RunSeconds(seconds);
        game.Stage.Device.QuitAsked -= Quit;
        if (mustBegin)
        {
            Begin();
        }

        return seconds;
    }

    /// <summary>Opens the program again, as the same player.</summary>
    private void Begin()
    {
        Note("start");
        map.Leave();
        game.Restart();
        Watch(game.Stage);
    }

    private void Watch(Stage stage) => stage.Logged += (kind, text, _) =>
    {
        if (kind != LogKind.Info && !Array.Exists(Fair, fair => text.StartsWith(fair, StringComparison.Ordinal)))
        {
            Report($"{kind}: {text}");
        }
    };

    /// <summary>Notes what came up, and whether a whole number is negative. Only prices, changes of a score and bonuses such as "-0.04" have a minus.</summary>
    private void LookRound()
    {
        Reached.UnionWith(game.Stage.Roots.SelectMany(static root => root.GetAllBelow<Component>())
            .Where(static component => component.Node.IsActive && Array.Exists(ScreenKinds, kind => kind.IsInstanceOfType(component)))
            .Select(static component => component.GetType().Name));
        if (Tov_SceneController.InstanceOrNone?.gameScene is { } mode)
        {
            Reached.Add(mode.GetType().Name);
        }

        if (game.Stage.Find<Tov_ResultUI>() != null)
        {
            Reached.Add(Victory);
        }

        if (game.Stage.Find<Tov_GameOverUI>() != null)
        {
            Reached.Add(Defeat);
        }

        foreach (Text text in game.Stage.Roots.SelectMany(static root => root.GetAllBelow<Text>()))
        {
            if (text.IsEnabled && text.Node.Name is not ("price" or "change") && NegativeNumber().IsMatch(text.Value))
            {
                Report($"{text.Node.Path} shows \"{text.Value}\"");
            }
        }
    }

    /// <summary>In the town or on the world's map, with no popup open and no answer outstanding, the client must hold what the server holds.</summary>
    private void CompareWithServer()
    {
        if (game.Scene == Tov_GameManager.Scene.Main && Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby or Tov_MenuType.World }
            && game.IsNetworkIdle && NodeFinder.Find(game.Stage, "loading") == null && game.Stage.Find<Tov_PopupFrame>() == null && game.HasAccount)
        {
            Comparisons++;
            foreach (string difference in game.Differences().Where(knownDifferences.Add))
            {
                Report(difference);
            }
        }
    }

    private void Report(string what) => Faults.Add($"seed {seed}, {game.Scene}, after {string.Join(", ", last)}: {what}");

    private void Note(string act)
    {
        last.Enqueue(act);
        if (last.Count > 6)
        {
            last.Dequeue();
        }
    }

    /// <summary>Numbers at the end of names tell entries of a list apart; one stands for all.</summary>
    private string NameOf(Node node) => EndNumber().Replace($"{node.GetAbove<Canvas>()?.Node.Name}/{node.Parent?.Name}/{node.Name}", "");

    [GeneratedRegex(@"(?<![\p{L}\d.,)~-])-\d+(?![\d.%])")]
    private static partial Regex NegativeNumber();

    [GeneratedRegex(@"[ _]?\(?\d+\)?(?=/|$)")]
    private static partial Regex EndNumber();
}
