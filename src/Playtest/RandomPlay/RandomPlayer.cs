using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>
/// Taps, drags, types and goes back without a plan, mostly towards what it hasn't tried yet, and writes down what looks wrong. The same seed plays
/// the same game again.
/// </summary>
/// <param name="game">The game, which may show any screen.</param>
/// <param name="seed">For the player's own chance.</param>
/// <param name="liking">See <see cref="RandomStart.Liking"/>.</param>
internal sealed partial class RandomPlayer(GameRun game, int seed, string? liking)
{
    /// <summary>The seconds for which a finger stays down, and those that a screen gets to answer.</summary>
    private const float Touch = 0.05f, Glance = 0.3f;

    /// <summary>The seconds for which the player watches a fight between two presses.</summary>
    private const float Watching = 1.5f;

    /// <summary>
    /// Where no control promises more news than this (see <see cref="ControlMap"/>), what the player has learned may be out of date, and it chooses by chance
    /// more often.
    /// </summary>
    private const float Boring = 0.02f;

    /// <summary>The number of faults after which the player stops.</summary>
    private const int MostFaults = 10;

    /// <summary>The part of the game after which the player may give up the guild or the account.</summary>
    private const float FarewellsFrom = 0.7f;

    /// <summary>How much chance may raise the promise of a choice.</summary>
    private const float Whim = 0.15f;

    /// <summary>The controls that a patient player leaves alone. Whoever presses them sees no battle and no story to its end.</summary>
    private static readonly string[] Shortcuts = ["pause", "skip", "leaveGuide"];

    /// <summary>The controls that give up the guild or the account.</summary>
    private static readonly string[] Farewells = ["/leaveGuild", "/Popup_Unsubscribe/loss/paper/ok"];

    /// <summary>What nobody would type as a name, but somebody might try.</summary>
    private static readonly string[] OddTexts = ["' OR 1=1 --", "<color=red>{0}", " ", new string('W', 300)];

    private readonly Random random = new(seed);
    private readonly ControlMap memory = new(liking);

    /// <summary>The scene for which the player has decided whether it is patient.</summary>
    private Tov_GameManager.Scene scene;

    /// <summary>Whether the player leaves the <see cref="Shortcuts"/> alone in that scene.</summary>
    private bool isPatient = true;

    /// <summary>The seconds that the player shall play.</summary>
    private float length;

    /// <summary>The seconds of play so far, without the jumps of the clock.</summary>
    public float Time { get; private set; }

    /// <summary>The names of the <see cref="Screens"/> that came up.</summary>
    public HashSet<string> Reached { get; } = [];

    /// <summary>The part of the game that has been played.</summary>
    private float Progress => Time / length;

    private Input Input => game.Stage.Input;

    private bool IsFighting => Tov_SceneController.InstanceOrNone is { bStart: true, bWillEnd: false } && game.Stage.Clock.Scale > 0;

    /// <summary>Plays until <see cref="Time"/> has reached that many minutes, and then goes back to the town.</summary>
    public void Play(float minutes)
    {
        length = minutes * 60;
        WatchClient();
        game.ServerStage.Logged += Findings.NoteWarning;
        try
        {
            while (Progress < 1 && Findings.Faults.Count < MostFaults)
            {
                Disturb();
                Act();
                if (Time - lastAtHome > LongestAway)
                {
                    GoHome();
                }
            }

            GoHome();
        }
        catch (Exception fault)
        {
            Findings.Report($"The game can't go on: {fault}");
        }
    }

    /// <summary>Does one thing that suits the screen, and lets some time pass.</summary>
    private void Act()
    {
        if (scene != game.Scene)
        {
            scene = game.Scene;
            bool isHasty = OneIn(3);

            // Before the player has reached the town, it is always patient, or it would never see the opening.
            isPatient = !isHasty || !Reached.Contains(nameof(Tov_LobbyUI));
        }

        Choice[] choices = Array.FindAll(Choices(), choice => !isPatient || !Shortcuts.Contains(choice.Nodes[0].Name));
        if (choices.Length == 0)
        {
            Fidget();
        }
        else if (IsFighting)
        {
            Use(Any(choices));
            Run(Watching);
        }
        else if (OneIn(40))
        {
            PressKey();
        }
        else
        {
            Explore(choices);
        }
    }

    /// <summary>All that can be pressed. Until late in the game this leaves out the <see cref="Farewells"/>.</summary>
    private Choice[] Choices() =>
        Array.FindAll(Choice.AllOn(game.Stage), choice => Progress > FarewellsFrom || !Array.Exists(Farewells, choice.Name.Contains));

    /// <summary>Presses what promises most, or sometimes anything.</summary>
    private void Explore(Choice[] choices)
    {
        string place = Place;
        float[] promise = memory.Rate(place, choices);
        bool choosesByChance = OneIn(promise.Max() < Boring ? 2 : 20);
        Choice choice = choosesByChance ? Any(choices) : choices[MostPromising()];
        memory.Press(place, choice);
        Use(choice);
        bool isLongList = choice.Nodes.Length > 2;
        if (isLongList && OneIn(2))
        {
            UseFurtherEntries(choice.Name, place);
        }

        if (OneIn(12))
        {
            // An impatient player presses again before the screen has answered.
            memory.ForgetLastPress();
            Run(Touch);
            return;
        }

        const int MostGlances = 10;
        Run(Glance);
        for (int glances = 0; glances < MostGlances && BusySign.IsShown; glances++)
        {
            Run(Glance);
        }

        int MostPromising() => Enumerable.Range(0, choices.Length).MaxBy(i => promise[i] * (1 + (Whim * random.NextSingle())));
    }

    /// <summary>Presses more entries of a list as long as it shows. Squads are filled and heroes combined in this way.</summary>
    private void UseFurtherEntries(string list, string place)
    {
        const int MostEntries = 6;
        for (int i = 0; i < MostEntries; i++)
        {
            Run(Touch);
            if (Place != place || Array.Find(Choice.AllOn(game.Stage), choice => choice.Name == list) is not { } entries)
            {
                return;
            }

            Use(entries);
        }
    }

    /// <summary>Does something when nothing can be pressed. Mostly a screen is on its way, but some want a touch anywhere.</summary>
    private void Fidget()
    {
        if (OneIn(isPatient ? 100 : 10))
        {
            PressKey();
        }
        else if (OneIn(3))
        {
            Note("the middle");
            Swipe(game.Stage.Screen.Size / 2, Vector2.Zero);
        }

        Run(Glance);
    }

    private void PressKey()
    {
        memory.ForgetLastPress();
        if (OneIn(3))
        {
            Note("Enter");
            Input.Press(EditKey.Enter);
        }
        else
        {
            Note("Escape");
            Input.PressBack();
        }

        Run(Glance);
    }

    /// <summary>Presses a choice, drags it if it may be dragged, and types if it is a field.</summary>
    private void Use(Choice choice)
    {
        Node target = Any(choice.Nodes);
        Note(choice.Name);

        // Lists are always dragged, press areas half of the time, and all else now and then.
        int pressesForDrag = target.Get<PressArea>() != null ? 2 : 30;
        bool drags = target.Get<ScrollView>() != null || OneIn(pressesForDrag);
        const int Farthest = 400, Highest = 300;
        Vector2 way = drags ? new Vector2(random.Next(-Farthest, Farthest + 1), random.Next(-Highest, Highest + 1)) : Vector2.Zero;
        Swipe(NodeFinder.PointOf(target), way);
        if (target.Get<InputField>() is { } field)
        {
            for (int left = field.Value.Length; left > 0; left--)
            {
                Input.Press(EditKey.Backspace);
            }

            Input.Type(OneIn(4) ? Any(OddTexts) : $"별담{random.Next(1000)}");
        }
    }

    /// <summary>Touches a point and moves the finger from there; without a way it is a press.</summary>
    private void Swipe(Vector2 point, Vector2 way)
    {
        Input.PointerDown(point);
        Pass(Touch);
        if (way != Vector2.Zero)
        {
            Input.PointerMove(point + way);
            Pass(Touch);
        }

        Input.PointerUp(point + way);
    }

    /// <summary>Lets time pass.</summary>
    private void Pass(float seconds)
    {
        game.Stage.RunSeconds(seconds);

        // What is under way must have arrived before the clock or the server is touched, or the machine's speed would decide.
        game.Stage.Outside.Wait();
        Time += seconds;
    }

    /// <summary>Lets time pass, looks at the screen, and starts the game again if it was closed.</summary>
    private void Run(float seconds)
    {
        Pass(seconds);
        LookRound();
        if (hasQuit)
        {
            StartAgain();
        }
    }

    private bool OneIn(int cases) => random.Next(cases) == 0;

    private T Any<T>(T[] all) => all[random.Next(all.Length)];
}
