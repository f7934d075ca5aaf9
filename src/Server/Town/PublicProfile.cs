namespace Hollin.TovRPG.Server;

/// <summary>What everybody can know of a player, real or not.</summary>
/// <param name="Level">From 1.</param>
/// <param name="Picture">The picture that the player has chosen.</param>
/// <param name="Seen">When the player was last online. Whoever shows it calls <see cref="UpdateSeen"/> first.</param>
internal sealed record PublicProfile(int Key, string Name, int Level, int Picture, DateTime Seen)
{
    /// <summary>The most players that a search finds.</summary>
    private const int MostFound = 20;

    /// <summary>The profile of a player or resident; null for somebody who has gone.</summary>
    public static PublicProfile? Of(int player, Call call)
    {
        if (Town.IsResident(player))
        {
            return Town.UpToDate(call).Find(player) is { } resident ? Of(resident, call) : null;
        }

        return call.Accounts.Of(player) is { } account ? Of(account, call) : null;
    }

    public static PublicProfile Of(Resident resident, Call call)
    {
        // Residents are also online while their ships sail or fight in a war. What they do there may still go on, and then its end lies ahead.
        DateTime endOfWarAct = WarOffice.LastAct(resident.key, call);
        DateTime seen = new[] { endOfWarAct, resident.SeenAt(call) }.Max();
        return new(resident.key, resident.name, resident.Progress(call).level, resident.profile, seen < call.Now ? seen : call.Now);
    }

    /// <summary>Brings <see cref="Seen"/> up to date. Residents are also online while their ships sail, so the wars are played up to now.</summary>
    public static void UpdateSeen(Call call) => WarOffice.UpToDate(call);

    public static PublicProfile Require(int player, Call call) =>
        Of(player, call) ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"there is no player {player}");

    /// <summary>Everybody whose name contains a text, except the one who asks.</summary>
    public static PublicProfile[] Search(string text, Call call)
    {
        string wanted = text.Trim();
        if (wanted.Length == 0)
        {
            return [];
        }

        UpdateSeen(call);
        IEnumerable<PublicProfile> players = call.Accounts.Search(wanted)
            .Where(account => account.UserKey != call.UserKey)
            .Select(account => Of(account, call));
        IEnumerable<PublicProfile> residents = Town.UpToDate(call).residents
            .Where(resident => resident.name.Contains(wanted, StringComparison.OrdinalIgnoreCase))
            .Select(resident => Of(resident, call));
        return [.. players.Concat(residents).Take(MostFound)];
    }

    public Tov_NetFriendSearch.UserSearchData Row() => new()
    {
        user_key = Key,
        nickname = Name,
        profile_num = Picture,
        profile_lv = Level,
        recent_time = Wire.WriteTime(Seen),
    };

    private static PublicProfile Of(Account account, Call call)
    {
        PlayerProgress progress = call.Of<PlayerProgress>(account.UserKey);
        DateTime seen = progress.seen == default ? call.Now : progress.seen;
        return new PublicProfile(account.UserKey, account.Nickname, progress.ShownLevel, progress.profile, seen);
    }
}
