/*
 * Answers the requests by which a player finds others, either recommended or searched by name.
 * Recommendations are drawn from the town's residents alone and sorted anew for each page, while
 * both searches leave the matching to PublicProfile.Search and only shape its results into rows.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Recommends players who began at about the same time.</summary>
[Endpoint("user/friend/recommend/list")]
internal sealed class FriendRecommend : Handler<Tov_NetFriendRecommend.userData, Tov_NetFriendRecommend.ResultInfo>
{
    private const int OnPage = 16;
    private const int Pages = 3;

    protected override Tov_NetFriendRecommend.ResultInfo Answer(Tov_NetFriendRecommend.userData body, Call call)
    {
        Friends friends = call.Get<Friends>();
        PublicProfile.UpdateSeen(call);
        // A page out of range gets the nearest one, so 7 becomes 2 and -1 becomes 0, and the
        // answer names the page really shown.
        int page = Math.Clamp(body.page, 0, Pages - 1);
        int days = (call.Today - call.Accounts.MadeAt(call.UserKey).Date).Days;
        // For a player of 10 days, residents of 8 and 12 days are equally near, so the lower key
        // goes first. That keeps the order the same from page to page, whatever the order of the
        // residents' list.
        IEnumerable<Resident> near = Town.UpToDate(call).residents.Where(resident => !friends.list.Exists(friend => friend.key == resident.key))
            .OrderBy(resident => Math.Abs(resident.Days(call) - days)).ThenBy(static resident => resident.key);
        return new()
        {
            // The number of the last page, counted from 0.
            total_page = Pages - 1,
            page = page,
            UserSearch = [.. near.Skip(page * OnPage).Take(OnPage).Select(resident => PublicProfile.Of(resident, call).Row())],
        };
    }
}

/// <summary>
/// Friends aren't left out here as they are from the recommendations. Friends.Add refuses them if
/// they are chosen again.
/// </summary>
[Endpoint("user/friend/search/list")]
internal sealed class FriendSearch : Handler<Tov_NetFriendSearch.userData, Tov_NetFriendSearch.ResultInfo>
{
    protected override Tov_NetFriendSearch.ResultInfo Answer(Tov_NetFriendSearch.userData body, Call call) =>
        new() { UserSearch = [.. PublicProfile.Search(body.nickname, call).Select(static person => person.Row())] };
}

/// <summary>Searches players by name, with their guilds. A guild's leader sees by it the portraits of those who want to join.</summary>
[Endpoint("user/search")]
internal sealed class PlayerSearch : Handler<Tov_NetSearchUser.userData, Tov_NetSearchUser.ResultInfo>
{
    private const int NoGuild = -1;

    protected override Tov_NetSearchUser.ResultInfo Answer(Tov_NetSearchUser.userData body, Call call) => new()
    {
        UserSearch = [.. PublicProfile.Search(body.nickname, call).Select(person => new Tov_User
        {
            user_key = person.Key,
            nickname = person.Name,
            lv = person.Level,
            profile_num = person.Picture,
            guild_key = GuildHall.UpToDate(call).GuildOf(person.Key)?.key ?? NoGuild,
            lastConnectTime = person.Seen,
        })],
    };
}
