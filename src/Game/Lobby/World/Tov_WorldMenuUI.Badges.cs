using Stagecraft;

namespace Hollin.TovRPG;

// The tickets and the ranks that stand beside the places of the map.
public sealed partial class Tov_WorldMenuUI
{
    /// <summary>The signs with the number of tickets. Each shows while there are any.</summary>
    public Node pvpTicket, weekTicket, guildTicket;

    public Text pvpTicketCount, weekTicketCount, guildTicketCount;

    /// <summary>The signs with the player's rank in the arena and the guild's rank in the raid.</summary>
    public Node pvpRank, raidRank;

    public Text pvpRankNum, raidRankNum;

    /// <summary>The signs that the arena and the raid are closed between two seasons.</summary>
    public Node pvpAdjust, raidAdjust;

    private void RequestTicketInfo() =>
        this.Ask(new Tov_NetTicketTotal(), show: ShowBadges, failed: _ => ShowBadges(new()), busy: false, quiet: true);

    private void ShowBadges(Tov_NetTicketTotal.ResultInfo info)
    {
        bool hasPvp = !pvpButtonLock.ActiveSelf && info.pvp > 0;
        Show(pvpTicket, pvpTicketCount, hasPvp, Format.Number(info.pvp));
        Show(pvpRank, pvpRankNum, hasPvp, Tov_Language.STR("value_rank", Format.Number(info.pvp_rank)));
        pvpAdjust.SetActive(hasPvp && info.pvp_open != 1);

        Show(weekTicket, weekTicketCount, !weekButtonLock.ActiveSelf && info.daily_dungeon > 0, Format.Number(info.daily_dungeon));

        bool hasRaid = Player.guildManager.isGuild && !guildButtonLock.ActiveSelf && info.raid > 0;
        Show(guildTicket, guildTicketCount, hasRaid, Format.Number(info.raid));
        Show(raidRank, raidRankNum, hasRaid, Tov_Language.STR("value_rank", Format.Number(info.raid_rank)));
        raidAdjust.SetActive(hasRaid && info.raid_open != 1);
        if (hasRaid)
        {
            Player.raidManager.battleCount = info.raid;
        }
    }

    private static void Show(Node badge, Text text, bool shows, string value)
    {
        badge.SetActive(shows);
        text.Value = value;
    }
}
