/*
 * Sends friend requests straight to a test server and checks the answers, with no client or
 * screen. xUnit creates the class anew for each test, so every test has its own server with one
 * joined player. Recommended supplies residents who can be added, and Add returns the server's
 * result code, so that a test can expect a refusal as well as a success. Time passes only where a
 * test moves the server's clock itself or the server does so.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

// A namespace Tests.Friends would hide the server's class Friends from all tests.
namespace Tests.FriendPanel;

/// <summary>Friends on the server alone.</summary>
public sealed class FriendServerTests : IDisposable
{
    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    /// <summary>
    /// The first argument is the account's zp_key. Join returns the user_key, which the requests
    /// below use to say who is asking.
    /// </summary>
    public FriendServerTests() => player = server.Join("7", "Cinder");

    /// <summary>
    /// xUnit calls this after each test, whether it passed or not.
    /// </summary>
    public void Dispose() => server.Dispose();

    [Fact]
    public void Somebody_who_is_found_is_added_once()
    {
        // A key that belongs to no player, for the case of adding somebody who doesn't exist.
        const int Nobody = 5_000_000;
        Tov_NetFriendSearch.UserSearchData near = Recommended()[0];

        // Capitals make no difference to a search.
        var search = new Tov_NetFriendSearch { data = { nickname = near.nickname.ToUpperInvariant() } };
        Assert.Equal(near.user_key, server.Ask(search, player).Answer.UserSearch[0].user_key);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Add(near.user_key));
        Assert.Equal(Tov_FriendManager.AlreadyFriend, Add(near.user_key));
        // Adding oneself is refused with the same code as adding a friend twice.
        Assert.Equal(Tov_FriendManager.AlreadyFriend, Add(player));
        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_USER, Add(Nobody));
        // The new friend's details can be asked for, and they contain heroes.
        Assert.NotEmpty(server.Ask(new Tov_NetFriendDetail { data = { friend_key = near.user_key } }, player).Answer.UserFriendDetailGeneral);
    }

    /// <summary>
    /// Deleting a friend and adding them again must not make them new for the day, or one friend
    /// could get any number of hearts.
    /// </summary>
    [Fact]
    public void Friends_get_one_heart_a_day_even_if_they_are_added_again()
    {
        Tov_NetFriendSearch.UserSearchData[] near = Recommended();
        (int first, int second) = (near[0].user_key, near[1].user_key);
        Add(first);
        Add(second);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetFriendSendHeart { data = { friend_key = first } }, player).Result);

        // A heart to all goes only to those who haven't had one today.
        Assert.Equal(second, Assert.Single(server.Ask(new Tov_NetFriendSendHeartAll(), player).Answer.UserFriendHeart).friend_key);
        server.Ask(new Tov_NetFriendDelete { data = { friend_key = first } }, player);
        // Only the second friend is left, which shows that the first was really deleted before
        // being added again.
        Assert.Equal([second], server.Ask(new Tov_NetFriendList(), player).Answer.UserFriend.Select(static friend => friend.friend_key));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Add(first));
        // Both are friends again and both have had today's heart. The server answers with a code
        // of its own instead of a success with an empty list.
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_HEART_FRIEND, server.Ask(new Tov_NetFriendSendHeartAll(), player).Result);
    }

    [Fact]
    public void Players_who_began_at_the_same_time_are_recommended_as_friends()
    {
        int grown = server.JoinGrown(days: 30);
        int nearest = server.Ask(new Tov_NetFriendRecommend(), grown).Answer.UserSearch[0].user_key;
        // The days a resident has played aren't taken from the answer but read from the server's
        // own town, brought up to date first.
        int days = server.Touch(grown, call => Town.UpToDate(call).Find(nearest)!.Days(call));
        // The player began 30 days ago, and the first recommendation may differ from that by two
        // days.
        Assert.InRange(days, 28, 32);
    }

    [Fact]
    public void A_friend_who_plays_here_too_shows_when_they_were_last_here_until_they_leave_for_good()
    {
        const string FriendsMember = "8";
        int friend = server.Join(FriendsMember, "Sorrel");
        server.Ask(new Tov_NetFriendAdd { data = { friend_key = friend } }, player);
        DateTime joined = server.Now;
        server.Now += TimeSpan.FromDays(3);
        // Three days have passed, but the friend hasn't been here since joining, so the time stays
        // the same.
        Assert.Equal(joined, Seen());
        // Checking in counts as a visit and moves the time to now. This request names the account
        // by its zp_key and no player as the sender.
        server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = FriendsMember } });
        Assert.Equal(server.Now, Seen());
        server.Ask(new Tov_NetUserUnscribe { data = { zp_key = FriendsMember } }, friend);
        Assert.Null(Seen());

        // The cast lets an empty list give null instead of the earliest date. More than one friend
        // would throw, so the test also proves that the list has a single row.
        DateTime? Seen() => server.Ask(new Tov_NetFriendList(), player).Answer.UserFriend
            .Select(static row => (DateTime?)Wire.ReadTime(row.recent_time))
            .SingleOrDefault();
    }

    [Fact]
    public void Friends_who_came_online_were_seen_lately_and_the_others_when_they_left()
    {
        int social = server.JoinGrown(7, static call => call.GiveFriends(30));
        // Read before the clock moves, so that each friend can be compared with their own earlier
        // time.
        Dictionary<int, DateTime> before = Seen();
        server.Now += TimeSpan.FromHours(2);
        Dictionary<int, DateTime> after = Seen();

        // Whoever stayed away was last seen at the same time as before, and others have come meanwhile.
        Assert.All(after, friend => Assert.True(
            friend.Value == before[friend.Key] || friend.Value >= server.Now.AddHours(-2),
            $"Friend {friend.Key} was last seen at {before[friend.Key]}, and now at {friend.Value}."));
        // At least ten of the 30 friends must have stayed away, and at least one must have come.
        Assert.InRange(after.Count(friend => friend.Value == before[friend.Key]), 10, 29);

        // Kept by key, so the comparison doesn't depend on the order in which the server lists the
        // friends.
        Dictionary<int, DateTime> Seen() => server.Ask(new Tov_NetFriendList(), social).Answer.UserFriend
            .ToDictionary(static friend => friend.friend_key, static friend => Wire.ReadTime(friend.recent_time));
    }

    private Tov_NetFriendSearch.UserSearchData[] Recommended() => server.Ask(new Tov_NetFriendRecommend(), player).Answer.UserSearch;

    /// <summary>
    /// Returns the code without checking it. Tests that add friends only as preparation ignore it.
    /// </summary>
    private int Add(int key) => server.Ask(new Tov_NetFriendAdd { data = { friend_key = key } }, player).Result;
}
