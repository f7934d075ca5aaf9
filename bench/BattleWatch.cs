using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Plays a battle and notes its faults: warnings and errors in the log, and what a <see cref="UnitWatch"/> finds.</summary>
internal sealed class BattleWatch
{
    private readonly Stage stage;
    private readonly UnitWatch units;

    /// <param name="stage">The stage on which the battle will be fought.</param>
    public BattleWatch(Stage stage)
    {
        this.stage = stage;
        units = new UnitWatch(fault => Faults.Add(fault));
        stage.Logged += (kind, message, trace) =>
        {
            if (kind >= LogKind.Warning)
            {
                Faults.Add($"{message} {trace}".TrimEnd());
            }
        };
    }

    public HashSet<string> Faults { get; } = [];

    /// <summary>Looks at all units. Call it after every frame of the fight.</summary>
    public void CheckUnits() => units.Check();

    /// <summary>Runs the game until the battle is loaded. Fails if that takes longer than a minute of the game.</summary>
    public void AwaitBattle()
    {
        if (!stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bInit: true }))
        {
            throw new InvalidOperationException($"The battle doesn't load. {string.Join('\n', Faults)}");
        }
    }

    /// <summary>Runs the battle to its end and gives the game seconds that it took.</summary>
    /// <param name="longest">The game seconds after which the battle is given up, which counts as a fault.</param>
    public float RunToEnd(float longest)
    {
        float begin = stage.Clock.Time;
        while (!Tov_SceneController.Instance.bWillEnd)
        {
            stage.RunFrame();
            CheckUnits();
            if (stage.Clock.Time - begin > longest)
            {
                Faults.Add("It finds no end.");
                break;
            }
        }

        return stage.Clock.Time - begin;
    }
}
