namespace Hollin.TovRPG.Server;

/// <summary>Prepares an account for the arena, for tests and gallery pages.</summary>
internal static class ArenaGifts
{
    /// <summary>Puts the campaign's squad into both arenas. The player gets a score in the present season, and fame to pay for upgrades.</summary>
    public static ArenaMode JoinArena(this Call call, int score = 0, int fame = 0)
    {
        call.CopyCampaignSquad(SquadNumber.Arena);
        call.CopyCampaignSquad(SquadNumber.LimitBattle);
        call.Get<ArenaBook>().points = fame;
        var mode = ArenaMode.UpToDate(call);
        mode.Standing.score = 0;
        mode.Standing.tier = 1;
        mode.Standing.Gain(score, mode.Sheet, call);

        // Whoever has a score counts as having fought this season. Residents attack from now on, and not for the time before.
        mode.Standing.takesPart = score > 0;
        mode.Standing.defendedUntil = call.Now;
        return mode;
    }
}
