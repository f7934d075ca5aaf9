using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

internal sealed class GuildPages : PageFamily
{
    private const string Hub = "wait guild\ntap guild\ngone busy\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("guild-hub") { Menu = Tov_MenuType.World, Prepare = Member, Steps = Hub },
        new GamePage("guild-hub-none") { Menu = Tov_MenuType.World, Steps = Hub },
        new GamePage("guild-hub-welcome") { Menu = Tov_MenuType.World, Prepare = static call => call.Get<PlayerProgress>().tutorial &= ~(int)TutorialType.Guild_End, Steps = Hub },
        new GamePage("guild-season") { Menu = Tov_MenuType.World, Prepare = AfterSeason, Steps = Hub, Seconds = 2 },
        new GamePage("guild-join") { Menu = Tov_MenuType.Guild, Steps = "wait openGuild" },
        new GamePage("guild-details") { Menu = Tov_MenuType.Guild, Steps = "tap openGuild\nwait ok" },
        new GamePage("guild-joined") { Menu = Tov_MenuType.Guild, Steps = "tap openGuild\ntap ok\nwait prize\ngone busy", Seconds = 2 },
        new GamePage("guild-invitation") { Open = static () => Popups.Open<Tov_Popup_InviteMessage>(static popup => (popup.guildName, popup.guildLevel) = ("Lantern", 4)) },
        new GamePage("guild-create") { Menu = Tov_MenuType.Guild, Steps = "tap found\ntap newName\ntype Moonlit\ntap pickFlag\ntap picture16\ntap pickEmblem\ntap picture10" },
        new GamePage("guild-create-flags") { Menu = Tov_MenuType.Guild, Steps = "tap found\ntap pickFlag" },
        new GamePage("guild-create-emblems") { Menu = Tov_MenuType.Guild, Steps = "tap found\ntap pickEmblem" },
        new GamePage("guild-create-price") { Menu = Tov_MenuType.Guild, Steps = "tap found\ntap newName\ntype Moonlit\ntap foundIt" },
        Home("guild-home", ""),
        Home("guild-member", "tap member\nwait ok"),
        Home("guild-manage", "tap manage"),
        Home("guild-requests", "tap manage\ntap requests\nwait accept"),
        Home("guild-ranking", "tap ranking\nwait ownGuild"),
        Home("guild-raid-members", "tap ranking\ntap memberRanking\nwait raiders"),
        Home("guild-raid", "tap ranking\ntap toRaid\ngone busy"),
        Home("guild-raid-squad", "tap ranking\ntap toRaid\ntap editSquad"),
        new GamePage("guild-shop") { Menu = Tov_MenuType.GuildShop, Prepare = Member, Steps = "wait goods2" },
        new GamePage("guild-shop-buffs") { Menu = Tov_MenuType.GuildShop, Days = 30, Prepare = Member, Steps = "tap buffTab\ntap goods1/buff/buy\ntap ok\ngone busy", Seconds = 4 },
        new GamePage("guild-shop-question") { Menu = Tov_MenuType.GuildShop, Prepare = Member, Steps = "tap goods2/item/buy" },
    ];

    private static GamePage Home(string name, string steps) => new(name) { Menu = Tov_MenuType.World, Prepare = Master, Steps = $"{Hub}tap hallDoor\nwait manage\n{steps}" };

    private static void Member(Call call)
    {
        call.JoinGuild();
        call.SetAmount(Tov_Property.GuildPoint, 740);
    }

    private static void Master(Call call)
    {
        Guild guild = call.LeadGuild();
        guild.members.ForEach(member => member.AddRaid(call.Random.Next(20_000, 400_000)));
        foreach (Resident resident in Town.Of(call).residents.Where(resident => GuildHall.Of(call).GuildOf(resident.key) == null).Take(2))
        {
            guild.applicants[resident.key] = call.Now;
        }
    }

    private static void AfterSeason(Call call)
    {
        Member(call);
        call.Get<Membership>().raidReward = new() { rank = 2, score = 1_234_500, cnt1 = 50 };
    }
}
