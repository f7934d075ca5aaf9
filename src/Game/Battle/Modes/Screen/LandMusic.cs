using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The music of a land: its own tune, the drums that a fight adds to it, and the tune of the boss who lives there. It is a component of the map's
/// node.
/// </summary>
public sealed class LandMusic : Component
{
    /// <summary>The land's own tune. The conductor plays it with the drums when the battle is set up.</summary>
    public SoundClip tune;

    /// <summary>The drums, which are heard while an enemy is in view. Lands with a loud tune have them in it.</summary>
    public SoundClip? drums;

    /// <summary>The tune that plays from the moment when a big boss is announced. It is null for all other bosses, and once it has begun.</summary>
    public SoundClip? boss;

    protected override void OnUpdate()
    {
        Tov_SoundManager.Instance.DrumsPlay = Tov_SceneController.Instance is { bStart: true, bWillEnd: false } && SeesEnemy();

        // The boss's event switches itself off when it happens.
        if (boss != null && Tov_EventManager.Instance.GetEvent(Tov_EventManager.BossEvent) is { isEnable: false })
        {
            Tov_SoundManager.Instance.PlayMusic(boss);
            boss = null;
        }
    }

    protected override void OnDisabled() => Tov_SoundManager.Instance.DrumsPlay = false;

    /// <summary>Whether an enemy stands between the left and the right edge of the view.</summary>
    private static bool SeesEnemy()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        return Array.Exists(units.GetUnits(Tov_SideLayer.Enemy), unit =>
        {
            Vector2 place = units.View.ToPart(unit.Node.Position);
            return place.X is > 0 and < 1;
        });
    }
}
