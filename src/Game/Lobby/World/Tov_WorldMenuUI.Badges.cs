using Stagecraft;

namespace Hollin.TovRPG;

// The tickets and the ranks that stand beside the places of the map. In the names "pvp" is the arena, and both "guild" and "raid" are the guild's raid.
public sealed partial class Tov_WorldMenuUI
{
    /// <summary>What the server sends as <c>pvp_open</c> while the arena is open, and as <c>raid_open</c> while the raid is.</summary>
    private const int Open = 1;

    /// <summary>The signs with the number of tickets. Each shows while there are any, and so do the mode's other signs.</summary>
    public Node pvpTicket, weekTicket, guildTicket;

    public Text pvpTicketCount, weekTicketCount, guildTicketCount;

    /// <summary>The signs with the player's rank in the arena and the guild's rank in the raid.</summary>
    public Node pvpRank, raidRank;

    public Text pvpRankNum, raidRankNum;

    /// <summary>
    /// The signs that the arena and the raid are closed between two seasons. Only players with tickets see them, and only with a server that closes the
    /// modes. The game's own server doesn't.
    /// </summary>
    public Node pvpAdjust, raidAdjust;

    /// <summary>The red mark on the expeditions' place.</summary>
    public Node exploreMark;

    /// <summary>Tells when a new day has brought new tickets and, on some days, a new season.</summary>
    private readonly Renewal renewal = new();

    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            RequestTicketInfo();
        }
    }

    private void RequestTicketInfo()
    {
        renewal.Restart();
        this.Ask(new Tov_NetTicketTotal(), show: ShowBadges, failed: _ => ShowBadges(new()), busy: false, quiet: true);
    }

    /// <summary>Shows the signs of the modes that the player has unlocked and has tickets for.</summary>
    private void ShowBadges(Tov_NetTicketTotal.ResultInfo info)
    {
        bool hasArenaTickets = !pvpButtonLock.ActiveSelf && info.pvp > 0;
        Show(pvpTicket, pvpTicketCount, hasArenaTickets, Format.Number(info.pvp));
        Show(pvpRank, pvpRankNum, hasArenaTickets, Tov_Language.STR("value_rank", Format.Number(info.pvp_rank)));
        pvpAdjust.SetActive(hasArenaTickets && info.pvp_open != Open);

        bool hasDungeonTickets = !weekButtonLock.ActiveSelf && info.daily_dungeon > 0;
        Show(weekTicket, weekTicketCount, hasDungeonTickets, Format.Number(info.daily_dungeon));

        bool hasRaidTickets = Player.guildManager.isGuild && !guildButtonLock.ActiveSelf && info.raid > 0;
        Show(guildTicket, guildTicketCount, hasRaidTickets, Format.Number(info.raid));
        Show(raidRank, raidRankNum, hasRaidTickets, Tov_Language.STR("value_rank", Format.Number(info.raid_rank)));
        raidAdjust.SetActive(hasRaidTickets && info.raid_open != Open);
        if (hasRaidTickets)
        {
            // A failed request comes here as an answer without tickets. So a 0 is never taken over here. A true 0 reaches the raid through the guild hub.
            Player.raidManager.battleCount = info.raid;
        }
    }

    private static void Show(Node badge, Text text, bool shows, string value)
    {
        badge.SetActive(shows);
        text.Value = value;
    }
}
