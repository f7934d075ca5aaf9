using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Notes what goes wrong in a battle: warnings and worse in the log, and what a <see cref="UnitWatch"/> finds.</summary>
internal sealed class BattleWatch
{
    private readonly UnitWatch units;

    /// <param name="stage">On which the battle is going to be.</param>
    public BattleWatch(Stage stage)
    {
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

    /// <summary>Call after every frame of the fight.</summary>
    public void CheckUnits() => units.Check();
}
