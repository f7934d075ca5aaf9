using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The weekday dungeons, from the choice of a quarry to a fight's end.</summary>
internal sealed class DungeonPages : PageFamily
{
    /// <summary>Waits until the server has answered and the curtain between the menus has opened.</summary>
    private const string Ready = "wait quarry1\ngone busy\ngone toWorld\n";
    private const string Fight = "tap start\nwait up/boss 30\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("dungeon-welcome", "wait welcome", GamePage.BeNewToModes),
        Page("dungeon-today", "tap normal"),
        Page("dungeon-weekend", "tap saturday\ntap quarry1\ntap master"),
        Page("dungeon-squad", "tap editSquad"),
        Page("dungeon-fight", "tap quarry1\ntap hard\n" + Fight + "sleep 9"),
        Page("dungeon-won", Fight + "wait won/exit 90"),
        Page("dungeon-lost", "tap master\n" + Fight + "wait lost/exit 120"),
        Page("popup-WeekDungeonInfo", "tap rules"),
    ];

    private static GamePage Page(string name, string steps, Action<Call>? prepare = null) =>
        new(name) { Menu = Tov_MenuType.WeekDungeon, Steps = Ready + steps, Prepare = prepare ?? Regular };

    /// <summary>A player with a squad who has used up one ticket.</summary>
    private static void Regular(Call call)
    {
        call.CopyCampaignSquad(SquadNumber.WeekDungeon);
        call.Get<DungeonTickets>().Take(1, call);
    }
}
