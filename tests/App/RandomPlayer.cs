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

    /// <summary>Refusals that players bring about by themselves, and are told of.</summary>
    private static readonly string[] Fair =
    [
        "Tov_NetEventCoupon Error -2301",
        "Tov_NetAccountConnection Error -4015",

        // These players have downloaded nothing that could be repaired.
        "The list of the content",
    ];

    /// <summary>What leads to the next battle. Chance alone seldom finds the whole way.</summary>
    private static readonly string[] WayToBattle = ["world", "setOff", "stage", "start", "next"];

    private readonly Random random = new(seed);
    private readonly Dictionary<string, int> pressed = [];
    private readonly Queue<string> last = new();
    private float idle;

    public List<string> Faults { get; } = [];

    /// <summary>Menus, popups and ends of battles that came up.</summary>
    public HashSet<string> Reached { get; } = [];

    /// <summary>All menus and ends of battles that the game knows, and all popups that it has.</summary>
    public static string[] All(string contentFolder) =>
    [
        Victory,
        Defeat,
        .. Enum.GetNames<Tov_MenuType>().Except([nameof(Tov_MenuType.None)]),
        .. PackageFile.Load(Path.Combine(contentFolder, "popup")).EntryNames.Select(Path.GetFileName).OfType<string>().Intersect(Enum.GetNames<Tov_PopupType>()),
    ];

    public void Play(float minutes)
    {
        Errors.Allow(Fair);
        Watch(game.Stage);
        for (float left = minutes * 60; left > 0 && Faults.Count < 20;)
        {
            left -= Act();
            LookRound();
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
            else
            {
                Note("back");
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
        .Where(node => NodeFinder.WhyNot(game.Stage, node) == null);

    /// <summary>One of the least pressed, the way to a battle, or any.</summary>
    private Node Pick(Node[] choices)
    {
        Node[] wanted = random.Next(4) switch
        {
            0 => choices,
            1 => [.. choices.Where(static node => WayToBattle.Contains(EndNumber().Replace(node.Name, "")))],
            _ => [.. choices.OrderBy(node => pressed.GetValueOrDefault(NameOf(node))).Take(3)],
        };
        Node target = wanted.Length > 0 ? wanted[random.Next(wanted.Length)] : choices[random.Next(choices.Length)];
        pressed[NameOf(target)] = pressed.GetValueOrDefault(NameOf(target)) + 1;
        return target;
    }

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

    /// <summary>Notes what came up, and whether a number is negative. Only prices have a minus.</summary>
    private void LookRound()
    {
        if (Tov_MainUI.InstanceOrNone is { } main)
        {
            Reached.Add(main.curMenuType.ToString());
        }

        Reached.UnionWith(game.Stage.Roots.SelectMany(static root => root.GetAllBelow<Tov_PopupFrame>()).Select(static frame => frame.popupType.ToString()));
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
            if (text.IsEnabled && text.Node.Name != "price" && NegativeNumber().IsMatch(text.Value))
            {
                Report($"{text.Node.Path} shows \"{text.Value}\"");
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

    [GeneratedRegex(@"(?<![\p{L}\d.,)~-])-\d")]
    private static partial Regex NegativeNumber();

    [GeneratedRegex(@"[ _]?\(?\d+\)?(?=/|$)")]
    private static partial Regex EndNumber();
}
