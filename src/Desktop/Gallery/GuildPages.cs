using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The guild's hub, its hall, its shop and the raid.</summary>
internal sealed class GuildPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("hub", Member),
        Page("hub-none", null),
        Page("hub-welcome", static call => call.Get<PlayerProgress>().tutorial &= ~(int)TutorialType.Guild_End),
        Page("season", AfterSeason),
        Page("join", null, "hallDoor"),
        Page("details", null, "hallDoor openGuild"),
        Page("joined", null, "hallDoor openGuild ok"),
        Page("create", null, "hallDoor found newName =Moonlit pickFlag picture16 pickEmblem picture10"),
        Page("create-flags", null, "hallDoor found pickFlag"),
        Page("create-emblems", null, "hallDoor found pickEmblem"),
        Page("create-price", null, "hallDoor found newName =Moonlit foundIt"),

        // The news of the contest lies over the hall. A press on it puts it away.
        Page("home", Master, "hallDoor contestNews"),
        Page("member", Master, "hallDoor contestNews member"),
        Page("manage", Master, "hallDoor contestNews manage"),
        Page("manage-member", Member, "hallDoor contestNews manage"),
        Page("requests", Master, "hallDoor contestNews manage requests"),
        Page("ranking", Master, "hallDoor contestNews ranking"),
        Page("contest", Master, "hallDoor contestNews contest"),
        Page("contest-other", Master, "hallDoor contestNews contest match"),
        Page("contest-news", Master, "hallDoor"),
        Page("contest-rules", Master, "hallDoor contestNews contest rules"),
        Page("contest-result", AfterContest, "hallDoor"),
        Page("raid", Master, "raidDoor"),
        Page("raid-members", Master, "raidDoor memberRanking"),
        Page("raid-squad", Master, "raidDoor editSquad"),

        // The fall of the giant shows the banner of its return.
        Battle("raid-battle", static screen => screen.DeadHero(0, Tov_SideLayer.Enemy), seconds: 0.6f),

        // The time is up.
        Battle("raid-result", static screen => screen.gameTime = 0, seconds: 5),
        Page("shop", Member, "shopDoor"),
        Page("shop-buffs", Member, "shopDoor buffTab goods1/buff/buy ok"),
        Page("shop-question", Member, "shopDoor goods2/item/buy"),
        new GamePage("guild-invitation") { Open = ShowInvitation },
    ];

    /// <param name="name">Follows "guild-".</param>
    /// <param name="prepare">Changes the account.</param>
    /// <param name="presses">What is pressed from the hub on. A word after "=" is typed.</param>
    private static GamePage Page(string name, Action<Call>? prepare, string presses = "") => new($"guild-{name}")
    {
        Menu = Tov_MenuType.World,
        Prepare = prepare,
        Seconds = 2,
        Steps = StepsOf(presses),
    };

    /// <summary>The steps from the world's map into the guild's hub, and from there on by what is pressed and typed.</summary>
    private static string StepsOf(string presses)
    {
        IEnumerable<string> steps = $"guild {presses}".Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static word => word is ['=', .. var text] ? $"type {text}\n" : Press(word));
        return $"gone toWorld\n{string.Concat(steps)}";

        // After the press the curtain "toWorld" may hide a change of menus, or the sign "busy" a request.
        static string Press(string name) => $"wait {name}\ntap {name}\nsleep 0.5\ngone toWorld\ngone busy\n";
    }

    /// <param name="name">Follows "guild-".</param>
    /// <param name="then">What happens once the raid's battle is under way.</param>
    /// <param name="seconds">From then to the picture.</param>
    private static GamePage Battle(string name, Action<Tov_RaidGameUI> then, float seconds) => new($"guild-{name}")
    {
        Menu = Tov_MenuType.World,
        Prepare = Member,
        Steps = StepsOf("raidDoor") + "tap startRaid\nwait scorePanel 30\ngone loading\nsleep 8",
        Open = () => then((Tov_RaidGameUI)Tov_SceneController.Instance.gameUI!),
        Seconds = seconds,
    };

    private static void ShowInvitation() =>
        Popups.Open<Tov_Popup_InviteMessage>(static popup => (popup.guildName, popup.guildLevel) = ("Lantern", 4));

    /// <summary>Makes the player a member with some guild coins.</summary>
    private static void Member(Call call)
    {
        call.JoinGuild();
        call.SetAmount(Tov_Property.GuildPoint, 740);
    }

    /// <summary>Makes the player the master of a guild whose members have raided, and to which two players have applied.</summary>
    private static void Master(Call call)
    {
        Guild guild = call.LeadGuild();
        guild.members.ForEach(member => member.AddRaid(call.Random.Next(20_000, 200_000)));
        foreach (Resident resident in Town.UpToDate(call).residents.Where(resident => GuildHall.UpToDate(call).GuildOf(resident.key) == null).Take(2))
        {
            guild.applicants[resident.key] = call.Now;
        }
    }

    private static void AfterContest(Call call)
    {
        Master(call);
        var hall = GuildHall.UpToDate(call);
        hall.matches.ForEach(match => match.Decide(hall, call));
    }

    private static void AfterSeason(Call call)
    {
        Member(call);
        call.Get<Membership>().raidReward = new() { rank = 2, score = 1_234_500, cnt1 = 50 };
    }
}
