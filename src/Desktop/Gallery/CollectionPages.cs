/*
 * Lists pages that open the collection of heroes or of equipment and then run a script of waits
 * and taps, where the hero pages share their first steps through Heroes.
 */
namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The collections of heroes and of equipment, and the skill preview.</summary>
internal sealed class CollectionPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Heroes("book-heroes", "tap fire\ntap entry1001\ntap claim", seconds: 3.5f),
        Heroes("book-stats", "tap statsTab"),
        Heroes("book-story", "tap storyTab"),
        Heroes("book-skill", "tap watchSkill", seconds: 1.9f),
        Heroes("book-skill-over", "tap watchSkill\nwait replay 10", seconds: 3),
        new GamePage("book-equipment") { Days = 30, Menu = Tov_MenuType.EquipCollection, Steps = "wait claim\nsleep 1" },
    ];

    /// <summary>
    /// The given steps are added after the shared ones, so their first tap comes once "claim" is
    /// there and another second has passed.
    /// </summary>
    private static GamePage Heroes(string name, string steps, float seconds = 1) =>
        new(name) { Days = 30, Menu = Tov_MenuType.HeroCollection, Steps = "wait claim\nsleep 1\n" + steps, Seconds = seconds };
}
