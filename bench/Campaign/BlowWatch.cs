using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Campaign;

/// <summary>Measures how much of the squad's health the boss takes with a single skill.</summary>
internal sealed class BlowWatch
{
    /// <summary>The seconds after a cast in which what it has called may still strike. Everybody else hardly gets to do anything in that time.</summary>
    private const float Aftermath = 1.5f;

    private readonly float fullHealth = Tov_UnitManager.Instance.GetTotalMaxHP(Tov_SideLayer.Player);

    private float lastCast = float.NegativeInfinity;

    /// <summary>For each cast, the squad's health before and after it, as parts of its full health.</summary>
    public List<(float Before, float After)> Blows { get; } = [];

    /// <summary>Call it after every frame of the fight.</summary>
    public void Check()
    {
        float now = Stage.Current.Clock.Time, health = Tov_UnitManager.Instance.GetTotalCurHP(Tov_SideLayer.Player);
        bool wasCasting = now - lastCast < Aftermath;
        if (Tov_UnitManager.Instance.GetBossUnit() is { castSkill: true })
        {
            lastCast = now;
            if (!wasCasting)
            {
                Blows.Add((health / fullHealth, 0));
            }

            wasCasting = true;
        }

        if (wasCasting)
        {
            Blows[^1] = Blows[^1] with { After = health / fullHealth };
        }
    }
}
