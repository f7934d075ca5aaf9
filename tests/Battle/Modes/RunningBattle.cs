using System.Runtime.CompilerServices;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

/// <summary>
/// A battle of the campaign that has begun, with its screen in place. The enemy's heroes cast by themselves, but those of the player don't, unless the test
/// gives a trial in which they do. When the player leaves the battle, it begins anew with another conductor.
/// </summary>
internal sealed class RunningBattle : ITourHost, IDisposable
{
    /// <param name="trial">The stage and the squad, or null for those of an ordinary <see cref="BattleTrial"/>.</param>
    /// <param name="until">How far the battle plays before the test gets it. Without this it has just begun.</param>
    /// <param name="condition">The same in words, for the case that it doesn't come to that.</param>
    public RunningBattle(
        BattleTrial? trial = null,
        Func<bool>? until = null,
        [CallerArgumentExpression(nameof(until))] string condition = "the battle begins")
    {
        Stage = new Stage(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
        Stage.Device.Language = "en";
        (trial ?? new BattleTrial { Auto = false }).Begin();
        RunUntil(until ?? HasBegun, condition);
    }

    public Stage Stage { get; }

    public Tov_SceneController Conductor => Tov_SceneController.Instance;

    public Tov_ScenarioUI Screen => Conductor.ScenarioUI!;

    public Tov_ScenarioScene Rules => (Tov_ScenarioScene)Conductor.gameScene!;

    /// <summary>Plays on until something is so. If that takes more than 20 seconds, the test has failed and names the condition.</summary>
    public void RunUntil(Func<bool> holds, [CallerArgumentExpression(nameof(holds))] string condition = "") =>
        Assert.True(Stage.RunUntil(holds, frames: 20 * 60), $"This doesn't happen: {condition}");

    public void Restart() => throw new NotSupportedException("A single battle has no game that could be started again.");

    public void SavePicture(string file)
    {
        // Nothing is drawn, so there is no picture.
    }

    public void Resize(int width, int height) => Stage.Screen.Resize(width, height);

    public void Dispose() => Stage.Dispose();

    /// <summary>Whether the squad is on the field and the bars of the screen are in their places.</summary>
    private static bool HasBegun() =>
        Tov_SceneController.InstanceOrNone is { bStart: true, ScenarioUI: { } screen } && screen.upPanel.Place!.Position.Y == 0;
}
