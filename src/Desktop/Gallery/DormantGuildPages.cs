/*
 * Brings up guild popups, panels and cards with made-up data, each on its own page and with an
 * account that has joined a guild. Some popups come up through Popups.Open, others through Popup,
 * which lays a template on an empty screen, fills it and then sets it up. The remaining views go
 * through Lay or OpenScreen, and where they need data, a Show method hands it over. The member in
 * Mate is shared by the house popup and the village.
 */
using System.Numerics;
using System.Text;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The guild's views that no screen opens.</summary>
internal sealed class DormantGuildPages : PageFamily
{
    /// <summary>A member of the guild whom the views show.</summary>
    private static readonly Tov_GuildMember Mate = new() { nickName = "Marlen", guildGrade = GuildGrade.Deputy };

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("founded", static () => Popups.Open<Tov_Popup_GuildCreateComplete>()),
        Page("coins", static () => Popups.Open<Tov_Popup_GuildRedGemInfo>()),
        Page("ranking", static () => Popups.Open<Tov_Popup_GuildRaningInfo>(Tov_PopupType.Popup_GuildRankingInfo)),
        Page("room", static () => Popups.Open<Tov_Popup_GuildSlotOpen>(static popup => popup.costNum = 1200)),
        Page("emblems", static () => Popups.Open<Tov_Popup_GuildEmblemSelect>()),
        Page("flags", static () => Popup<Tov_Popup_GuildFlagSelect>("guild-flag-select", static popup => popup.flagIndex = 10)),
        Page("invite", ShowInvite, seconds: 2),
        Page("house", ShowHouse),
        Page("house-complete", static () => Popup<Tov_Popup_GuildHouseUpComplete>("guild-house-complete", static popup => popup.houseLevel = 2)),
        Page("house-building", static () => Lay("popup", "guild-house-building")),
        Page("house-up", static () => Lay("popup", "guild-house-up")),
        Page("house-now", static () => Lay("popup", "guild-house-now")),
        Page("mission-day", static () => ShowMission("guild-mission-day")),
        Page("mission-week", static () => ShowMission("guild-mission-week")),
        Page("village", ShowVillage),
        Page("board", ShowBoard),
        Page("shop", ShowShop),
    ];

    /// <param name="name">Follows "dormant-guild-".</param>
    private static GamePage Page(string name, Action open, float seconds = 1) =>
        new($"dormant-guild-{name}") { Prepare = static call => call.JoinGuild(), Open = open, Seconds = seconds };

    /// <summary>Shows a template on an empty screen.</summary>
    private static Node Lay(string package, string template)
    {
        // A popup is shown over the town, as in the game. Everything else lies on the table.
        Node screen = OpenScreen(hasGround: package != "popup");
        // The template hangs below the new screen, and the caller gets the template's node, not
        // the screen's.
        return Tov_AssetLoader.Instance.InstantiateFromFile(package, template, screen)!;
    }

    /// <summary>Opens an empty screen, whose ground looks like a table.</summary>
    private static Node OpenScreen(bool hasGround)
    {
        Node screen = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "guild-table")!;
        // Only the table is switched. The screen itself stays active, so a popup laid on it still
        // has a parent that shows.
        screen.FindBelow("table")!.SetActive(hasGround);
        return screen;
    }

    /// <summary>
    /// T has to be found on the node that Lay returns, or fill would get null.
    /// </summary>
    private static void Popup<T>(string template, Action<T> fill)
        where T : Tov_Popup
    {
        T popup = Lay("popup", template).Get<T>()!;
        fill(popup);
        // Comes after fill, because it takes no arguments and the values, such as flagIndex = 10
        // or houseLevel = 2, have to be in the popup by then.
        popup.SetPopup();
    }

    private static void ShowHouse() => Popup<Tov_Popup_GuildHouseInfo>("guild-house-info", static popup =>
    {
        popup.member = Mate;
        popup.houseParam = Tov_Data.Instance.GetGuildHouseData(level: 1)!;
        // Counted from the stage's clock, so it lies 95 minutes ahead whenever the page is made. A
        // fixed time would pass.
        popup.getTime = Stage.Current.Clock.Now.AddMinutes(95);
    });

    private static void ShowInvite()
    {
        Tov_Popup_GuildInvite popup = Popups.Open<Tov_Popup_GuildInvite>()!;
        // FindUser takes no argument, so the text to look for has to be in the field before the
        // call.
        popup.inputSearch.Value = "el";
        popup.FindUser();
    }

    /// <summary>
    /// The mission pages for the day and the week differ in their template only. Both get a
    /// progress of 30, which reaches the first count, 30, but is just a fifth of the second, 150.
    /// </summary>
    private static void ShowMission(string template) => Popup<GuildMissionPopup>(template, static popup => popup.missionData = new()
    {
        curCount = 30,
        remainTime = TimeSpan.FromHours(7.5),
        missionData = new() { name = "mission_win_stages", explain = "guild_mission_stages", count = [30, 150], rewardcount = [10, 60] },
    });

    private static void ShowVillage()
    {
        Node village = Lay("menuui", "guild-village");
        Tov_GuildMemberHouse plot = village.GetBelow<Tov_GuildMemberHouse>()!;
        // The plot is initialised before it gets its member, and the end of the building at level
        // 1 comes last, when the house has an owner.
        plot.Init();
        plot.SetHouse(Mate, isUser: true);
        plot.BuildEnd(level: 1);
        // Each view is looked up below the village by its type, so the template has to contain one
        // of each. Without it the call would fail on null.
        village.GetBelow<Tov_GuildHouseItem>()!.SetItem(item: 2);
        village.GetBelow<Tov_HouseInfoPanel>()!.SetInfo(Mate);
        village.GetBelow<Tov_MemberNameUI>()!.SetMemberName("Quinka", online: true);
        village.GetBelow<Tov_TopGuild>()!.SetTopGuild(new() { guildName = "Encore", ranking = 1, level = 7, flag = 16, emblem = 3 }, houseLevel: 4);
    }

    private static void ShowBoard()
    {
        // Any number that has no name stands for a card of the arena.
        const int ArenaCard = Tov_GuildBoadMessage.DrawCard + 1;
        var draw = new Tov_BoardMessage_Gotcha
        {
            items = [new() { id = 1004, name = "Tansy" }, new() { id = 2005, name = "Tallow" }, new() { id = 3006, name = "Kelda" }],
        };
        // Each card is paired with the type number under which it is sent, so a new kind of card
        // needs both a number and an object.
        var newTier = new Tov_BoardMessage_Pvp { type = Tov_BoardMessage_Pvp.TierUp, tier = 4 };
        (int Type, object Card)[] cards = [(Tov_GuildBoadMessage.DrawCard, draw), (ArenaCard, newTier)];
        Node screen = OpenScreen(hasGround: true);
        foreach ((int i, (int type, object card)) in cards.Index())
        {
            Node entry = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "guild-board-entry", screen)!;

            // The two cards hang side by side around the middle.
            const float CardDistance = 590;
            // With i = 0 the card lands at x = -295 and with i = 1 at x = 295. The 0.5 centres
            // exactly two cards; a third would land at 885 and leave the row lopsided.
            entry.UsePlace().Position = new Vector2((i - 0.5f) * CardDistance, 0);
            // The message carries its card as text in data: Wire.Write turns the object into a
            // string, whose UTF-8 bytes are then put into Base64. The type has to match the object
            // written there.
            entry.Get<Tov_ChatBoardMessageBox>()!.SetMessage(new()
            {
                type = type,
                username = "Marlen",
                message = "Look at this!",
                profile = 1004,
                tier = 4,
                date = Stage.Current.Clock.Now,
                data = Convert.ToBase64String(Encoding.UTF8.GetBytes(Wire.Write(card))),
            });
        }
    }

    private static void ShowShop()
    {
        Tov_GuildMemberShop shop = Lay("menuui", "guild-member-shop").Get<Tov_GuildMemberShop>()!;
        // The counts go by place: the first item has been bought twice, the second once and the
        // other four not at all.
        shop.SetShopItem(bought: [2, 1, 0, 0, 0, 0]);
        shop.SetHistoryData([new() { nickname = "Marlen", shop_key = 2, guild_coin = 40 }, new() { nickname = "Quinka", shop_key = 3, guild_coin = 40 }]);
    }
}
