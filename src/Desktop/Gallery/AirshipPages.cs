using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The airship with its lanterns, and the popups that raise them.</summary>
internal sealed class AirshipPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("airship-elements", ""),
        Page("airship-trophies", "tap trophiesTab"),
        Page("airship-levels", "tap levelsTab"),
        Page("popup-SkyShipLvUp", "tap tide/raise"),
        Page("popup-SkyShipLvUp2", "tap ember/raise\ntap ok\nwait stronger"),
        Page("popup-FlyShipPointReset", "tap reset"),
    ];

    private static GamePage Page(string name, string steps) => new(name) { Prepare = RaiseLanterns, Steps = "tap airship\nwait reset\n" + steps };

    /// <summary>Gives the four lanterns different levels, one of them the highest, and leaves the player some points.</summary>
    private static void RaiseLanterns(Call call)
    {
        call.Get<Airship>().lanterns = [12, 100, 5, 60];
        call.SetAmount(AirshipRules.Points, 9);
    }
}
