using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Stands in for the player in a battle whose skills are cast by hand.</summary>
internal static class SlotPresser
{
    /// <summary>Presses every hero's slot as soon as its skill is charged, until the battle is decided.</summary>
    public static IEnumerator<Wait> PressAll()
    {
        while (Tov_SceneController.InstanceOrNone is not { bWillEnd: true })
        {
            if (Tov_SceneController.InstanceOrNone is { bStart: true, gameUI: HeroSlotsUI screen }
                && !Tov_UnitManager.Instance.skillCastManager.skillCasting)
            {
                Array.Find(screen.heroSlots, static slot => slot is { bActive: true, hero.waitSkill: true })?.ButtonEvent();
            }

            yield return Wait.Frame;
        }
    }
}
