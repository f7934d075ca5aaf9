using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Stands in for the player in a battle whose skills are cast by hand.</summary>
internal static class SlotPresser
{
    /// <summary>Whether the battle is decided. Before it begins there may be no conductor yet, and then it isn't.</summary>
    private static bool IsDecided => Tov_SceneController.InstanceOrNone?.bWillEnd == true;

    /// <summary>Presses every hero's slot as soon as its skill is charged, until the battle is decided.</summary>
    public static IEnumerator<Wait> PressAll()
    {
        while (!IsDecided)
        {
            if (Tov_SceneController.InstanceOrNone is { bStart: true, gameUI: HeroSlotsUI screen }
                && !Tov_UnitManager.Instance.skillCastManager.IsCasting)
            {
                Array.Find(screen.heroSlots, static slot => slot.bActive && slot.hero?.waitSkill == true)?.ButtonEvent();
            }

            yield return Wait.Frame;
        }
    }
}
