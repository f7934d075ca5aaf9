using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The guild war, from the morning before it to its result. Pages begin on Monday at 09:00, and the fleets sail at 14:00.</summary>
internal sealed class GuildWarPages : PageFamily
{
    /// <summary>The find that brings some gems.</summary>
    private const int GemsFound = 6;

    // "gone toWorld" waits until the curtain between two menus has opened, and "gone busy" until the server has answered.
    private const string ToHub = "tap world\ngone toWorld\ntap guild\ngone busy\n";

    // Before the war a notice lies over the page on which the members get ready.
    private const string ToNotice = ToHub + "tap warDoor\nwait notice\n";
    private const string ToStandby = ToNotice + "tap ok\n";

    private const string ToStart = "clock +5h\n" + ToHub + "tap warDoor\nwait Popup_GuildWarMatch 30\n";
    private const string ToSea = ToStart + "tap ok\n";
    private const string ToTarget = ToSea + "tap myShip\ntap attack\ntap takenCell\n";
    private const string ToBattle = ToTarget + "tap fight\ntap ok\nwait pause 30\n";
    private const string ToGoal = ToSea + "tap myShip\ntap move\nsleep 1\ntap cell+1+1\n";
    private const string Later = "clock +4h\nsleep 6\n";

    // The war lasts for a day, so an hour after its end it is Tuesday at 15:00.
    private const string ToResult = "clock +30h\n" + ToHub + "wait closeResult";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("war-standby", ToStandby),
        Page("war-standby-ready", ToNotice),
        Page("war-standby-squad", ToStandby + "tap setSquad"),
        Page("war-start", ToStart),
        Page("war-map", ToSea + Later),
        Page("war-map-move", ToGoal),
        Page("war-map-target", ToTarget),
        Page("war-map-sunk", ToSea, static (war, mine, _) => mine.Sink(war.begins)),
        Page("war-map-theirs", ToSea + "tap theirSea\nsleep 3"),
        Page("war-map-clouds", ToSea + "tap theirSea", seconds: 0.6f),
        Page("war-card", ToGoal + "tap setSail\nwait prize", seconds: 2),
        Page("war-cards", ToSea + "tap cards\ntap card", static (_, mine, _) => mine.cards = [1, 5, 9, 10, 14, 21, 31]),
        Page("war-log", ToSea + Later + "tap log"),
        Page("war-rules", ToSea + "tap rules"),
        Page("war-repair", ToSea + "tap repairNow", static (war, mine, _) => mine.Sink(war.begins)),
        Page("war-enemy", ToTarget + "tap inspect", static (_, _, enemy) => (enemy.fallen, enemy.defeats) = ([2, 4], 3)),
        Page("war-enemy-hidden", ToTarget + "tap inspect", static (war, _, enemy) => enemy.hidden = war.ends),
        Page("war-attack", ToTarget + "tap fight"),
        Page("war-battle", ToBattle, seconds: 3),
        Page("war-battle-won", ToBattle + "sleep 4", HelpToWin, seconds: 6, Felling.Enemies),
        Page("war-battle-lost", ToBattle + "sleep 4", seconds: 9, open: Felling.Squad),
        Page("war-result", ToResult, static (war, mine, _) => (mine.score, war.ours.score) = (4000, 4000), seconds: 2),
        Page("war-result-lost", ToResult, static (war, _, _) => war.theirs.score = 4000),
        new GamePage("popup-GuildWarStart") { Open = static () => Popups.Open<Tov_Popup_GuildWarStart>() },
        new GamePage("popup-GuildWarMoveEnd") { Open = static () => Popups.Open<Tov_Popup_GuildWarMoveEnd>() },
        new GamePage("popup-GuildWarBattleWin") { Open = static () => Popups.Open<Tov_Popup_GuildWarBattleWin>(), Seconds = 2 },
        new GamePage("popup-GuildWarFind") { Open = ShowFind, Seconds = 2 },
        Page("war-map-sailing", ToGoal + "tap setSail\nwait prize\ntap ok\nwait hurry"),
        new GamePage("war-pointer") { Open = ShowPointer },
    ];

    /// <param name="change">Changes the war, the player's ship and the enemy's ship beside it, before the game begins.</param>
    private static GamePage Page(string name, string steps, Action<War, Ship, Ship>? change = null, float seconds = 1, Action? open = null) => new(name)
    {
        Prepare = call =>
        {
            (War war, Ship mine, Ship enemy) = call.JoinWar();
            change?.Invoke(war, mine, enemy);
        },
        Steps = steps,
        Seconds = seconds,
        Open = open,
    };

    /// <summary>Gives the player a victory before this one, a card that helps and one for an element that the squad lacks, and leaves the enemy one hero.</summary>
    private static void HelpToWin(War war, Ship mine, Ship enemy)
    {
        mine.streak = 1;
        mine.cards = [1, 9];
        enemy.fallen = [1, 2, 3, 4];
    }

    private static void ShowFind() => Popups.Open<Tov_Popup_GuildWarGetFieldEvent>(static popup => popup.eventId = GemsFound);

    private static void ShowPointer()
    {
        Node layer = Tov_MessageManager.Instance.popupPos!;
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "war-pointer", layer)!.Get<Tov_WarPointer>()!.Attack(true);
    }
}
