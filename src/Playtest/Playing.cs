using System.Numerics;
using Stagecraft;

namespace Playtest;

/// <summary>Plays like somebody in front of the screen, for tests and benches.</summary>
internal static class Playing
{
    /// <summary>The folder of the game's own packages.</summary>
    public static string Content { get; } = (string)AppContext.GetData("ContentFolder")!;

    /// <summary>The options of parallel loops. Without a limit one takes every thread of the pool, and the servers of other tests can't answer.</summary>
    public static ParallelOptions FewAtOnce => new() { MaxDegreeOfParallelism = 4 };

    /// <summary>Does what the lines of a tour say.</summary>
    public static void Play(this ITourHost host, string script)
    {
        var tour = new Tour(TourStep.Read(script), host);
        while (!tour.IsOver)
        {
            // Answers of the server and the like arrive first, so that it doesn't matter how fast the machine is.
            host.Stage.Outside.Wait();
            host.Stage.RunFrame();
            tour.Advance();
        }

        PlaytestException.ThrowUnless(tour.Failure == null, tour.Failure);
    }

    /// <summary>Plays until something happens that comes by the real clock, such as a line of the chat. Meanwhile the game runs on, at least as fast as usual.</summary>
    public static void RunUntilReally(this Stage stage, Func<bool> holds)
    {
        // Each frame waits up to 5 milliseconds, so these are two minutes.
        const int MillisecondsOfFrame = 5, MostFrames = 24_000;
        bool happens = stage.RunUntil(() => holds() || SpinWait.SpinUntil(holds, MillisecondsOfFrame), MostFrames);
        PlaytestException.ThrowUnless(happens, "It doesn't happen.");
    }

    /// <summary>Presses what a player would find under that name or text.</summary>
    public static void Tap(this Stage stage, string target) =>
        stage.Tap(NodeFinder.Find(stage, target) ?? throw new PlaytestException($"{target} isn't there."));

    /// <summary>Presses an object as soon as a press there counts. Fails if something hides it or it takes no presses.</summary>
    public static void Tap(this Stage stage, Node node)
    {
        Vector2 place = NodeFinder.PointOf(node);
        stage.RunUntil(() => !stage.Input.IsSettling(place), frames: 90);
        string? obstacle = NodeFinder.ObstacleTo(stage, node);
        PlaytestException.ThrowUnless(obstacle == null, $"{node.Path} can't be pressed: {obstacle}.");
        Vector2 point = NodeFinder.PointOf(node);
        stage.Input.PointerDown(point);
        stage.RunSeconds(Clock.FrameTime);
        stage.Input.PointerUp(point);
        stage.RunSeconds(Clock.FrameTime);
    }
}
