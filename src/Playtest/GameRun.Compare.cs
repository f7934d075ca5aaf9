using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Playtest;

// Compares the client's copy of the player with what a fresh load would bring.
internal sealed partial class GameRun
{
    /// <summary>How long the server may have one ticket more. When one comes back, the client asks for it a little later.</summary>
    private static readonly TimeSpan TicketLag = TimeSpan.FromSeconds(10);

    private const int CampaignSquads = SquadNumber.Campaign3 - SquadNumber.Campaign1 + 1;

    /// <summary>Whether no request is waiting or on its way.</summary>
    public bool IsNetworkIdle => Tov_Network.Instance.IsIdle;

    /// <summary>Whether the account still exists, which the player may have deleted.</summary>
    public bool HasAccount => server!.Game.Do(Tov_UserInfo.Instance.userKey, static call => call.Accounts.Of(call.UserKey) != null);

    /// <summary>Waits for all answers, then fails if the client holds anything else than the server. Not for battles; see <see cref="Differences"/>.</summary>
    public void AssertMatchesServer()
    {
        const int MostSeconds = 30;
        for (int second = 0; second < MostSeconds && !IsNetworkIdle; second++)
        {
            Stage.RunSeconds(1);
        }

        PlaytestException.ThrowUnless(IsNetworkIdle, $"a request has no answer after {MostSeconds} seconds");
        string[] differences = Differences();
        PlaytestException.ThrowUnless(differences.Length == 0, string.Join('\n', differences));
    }

    /// <summary>
    /// Lists the values in which client and server differ, a line for each. The client isn't changed. But the server believes that the player enters the lobby, and
    /// takes a battle of the guild war that is still going on for lost.
    /// </summary>
    public string[] Differences()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_UserGame.ResultInfo loaded = server!.Game.Do(player.userKey, static call => (Tov_UserGame.ResultInfo)new UserGame().Answer(null, call));
        Dictionary<string, object> ours = ClientValues(player).ToDictionary();
        Dictionary<string, object> theirs = ServerValues(loaded).ToDictionary();
        bool hasJustGotTicket = loaded.User!.ticket_count == player.ticket + 1 && Now - Wire.ReadTime(loaded.User.ticket_last_time) < TicketLag;
        if (hasJustGotTicket)
        {
            theirs["tickets"] = player.ticket;
        }

        return
        [
            .. from name in ours.Keys.Union(theirs.Keys)
               let ownValue = ours.GetValueOrDefault(name, "nothing")
               let theirValue = theirs.GetValueOrDefault(name, "nothing")
               where !ownValue.Equals(theirValue)
               select $"{name}: the client has {ownValue}, the server {theirValue}",
        ];
    }

    /// <summary>What the client has, by names under which <see cref="ServerValues"/> gives the same of the server.</summary>
    private static IEnumerable<(string, object)> ClientValues(Tov_UserInfo player) =>
    [
        // The client counts the player's level from 0, and the server from 1.
        ("gold", player.gold), ("gems", player.cash), ("hearts", player.heart), ("mileage", player.mileage), ("guild coins", player.guildManager.guildCoin),
        ("tickets", player.ticket), ("most tickets", player.maxTicket), ("level", player.level + 1), ("experience", player.exp), ("picture", player.profile),
        ("room for heroes", player.heroInven.MaxCount), ("room for equipment", player.equipInven.MaxCount), ("lanterns", string.Join(' ', player.skillPoint)),
        .. player.itemInven.GetItems().Where(static item => item.count != 0).Select(static item => Item(item.invenKey, item.count)),
        .. player.heroInven.GetItems().Select(Hero),
        .. player.equipInven.GetItems().Select(Piece),
        .. Enumerable.Range(0, CampaignSquads).Select(squad => Squad(SquadNumber.Campaign1 + squad, player.scenarioHeroSlot, squad)),
        .. Enumerable.Range(0, Tov_TopManager.TowerCount).Select(tower => Squad(SquadNumber.Tower + tower, player.topSlot, tower)),
        Squad(SquadNumber.Arena, player.pvpHeroSlot), Squad(SquadNumber.LimitBattle, player.pvp2HeroSlot), Squad(SquadNumber.WeekDungeon, player.weekDungeonSlot),
        Squad(SquadNumber.GuildRaid, player.raidSlot), Squad(SquadNumber.GuildWar, player.warSlot),
    ];

    private static IEnumerable<(string, object)> ServerValues(Tov_UserGame.ResultInfo loaded)
    {
        (Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character) = (loaded.User!, loaded.UserCharacter!);
        return
        [
            ("gold", user.money_count), ("gems", user.cash_count), ("hearts", user.friendship_point), ("mileage", user.mileage), ("guild coins", user.guild_money),
            ("tickets", user.ticket_count), ("most tickets", user.ticket_max_count), ("level", character.lv), ("experience", character.lv_exp),
            ("picture", character.profile_num), ("room for heroes", user.max_general_inven), ("room for equipment", user.max_treasure_inven),
            ("lanterns", $"{character.fire_point} {character.light_point} {character.water_point} {character.dark_point}"),
            .. loaded.UserItem.Select(static row => Item(row.item_key, row.item_count)),
            .. loaded.UserGeneral.Select(static row => Hero(Tov_InvenHeroData.From(row)!)),
            .. loaded.UserEquip.Select(static row => Piece(Tov_InvenEquipData.From(row))),
            .. loaded.UserGeneralSlot.Select(static row => Squad(row.group_no, [row.slot_1, row.slot_2, row.slot_3, row.slot_4, row.slot_5], row.battle_point)),
        ];
    }

    private static (string, object) Item(int id, int count) => ($"item {(Tov_Property)id}", count);

    private static (string, object) Hero(Tov_InvenHeroData hero) => ($"hero {hero.invenKey}", new
    {
        hero.heroId,
        hero.level,
        hero.exp,
        hero.grade,
        hero.overpower,
        hero.battlePoint,
        hero.isLock,
        wears = Keys(hero.equipInvenKey),
    });

    private static (string, object) Piece(Tov_InvenEquipData piece) =>
        ($"equipment {piece.invenKey}", new { piece.equipId, piece.level, piece.element, piece.isLock, wearer = piece.isEquiped ? piece.equipHero : 0 });

    private static (string, object) Squad(int number, Tov_HeroSlotManager squads, int group = 0) =>
        Squad(number, (squads.bUseGroup ? squads.slotGroup[group] : squads.slotInfos).Select(static slot => slot.invenKey), squads.battlePoint[group]);

    private static (string, object) Squad(int number, IEnumerable<int> heroes, int power) => ($"squad {number}", new { heroes = Keys(heroes), power });

    /// <summary>Keys as a text. Both 0 and -1 mean an empty place, so they read alike.</summary>
    private static string Keys(IEnumerable<int> keys) => string.Join(' ', keys.Select(static key => Math.Max(0, key)));
}
