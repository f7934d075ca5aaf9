/*
 * Answers the clients' requests about friends: listing, adding, deleting, looking at one, and
 * sending hearts to one or to all. Friends keeps the player's list, and the handlers use a
 * friend's key from it to read name, picture, level or squad from that player's profile at each
 * request. A profile can therefore be missing for a key that is still on the list; the list
 * request then drops the friend, while the detail request refuses. Both heart requests go through
 * Friends.SendHearts.
 */
namespace Hollin.TovRPG.Server;

[Endpoint("user/friend/list")]
internal sealed class FriendList : Handler<NoData, Tov_NetFriendList.ResultInfo>
{
    protected override Tov_NetFriendList.ResultInfo Answer(NoData body, Call call)
    {
        Friends friends = call.Get<Friends>();
        PublicProfile.UpdateSeen(call);
        var rows = new List<Tov_NetFriendList.UserFriendData>();
        // Goes through a copy, because the loop removes friends from the list itself, and changing
        // a List while it is enumerated throws.
        foreach (Friend friend in friends.list.ToArray())
        {
            if (PublicProfile.Of(friend.key, call) is not { } person)
            {
                // This friend has deleted the account.
                friends.list.Remove(friend);
                continue;
            }

            // The friend's entry holds a day, not a flag, so nothing has to be reset: with today's
            // day in it is_reward is 0, and once Today moves on it is 1 again.
            bool canGetHeart = friend.hearted != call.Today;
            rows.Add(new()
            {
                friend_key = friend.key,
                friend_nickname = person.Name,
                friend_status = Friends.IsFriend,
                is_reward = canGetHeart ? 1 : 0,
                recent_time = Wire.WriteTime(person.Seen),
                profile_num = person.Picture,
                profile_lv = person.Level,
            });
        }

        return new() { UserFriend = [.. rows] };
    }
}

[Endpoint("user/friend/request")]
internal sealed class FriendAdd : Handler<Tov_NetFriendAdd.userData, Tov_NetFriendAdd.ResultInfo>
{
    protected override Tov_NetFriendAdd.ResultInfo Answer(Tov_NetFriendAdd.userData body, Call call)
    {
        // The profile is fetched before the list changes, and its own key goes into the list and
        // the answer.
        PublicProfile person = PublicProfile.Require(body.friend_key, call);
        call.Get<Friends>().Add(person.Key, call);
        return new()
        {
            friend_key = person.Key,
            friend_nickname = person.Name,
            friend_status = Friends.IsFriend,
            profile_num = person.Picture,
            profile_lv = person.Level,
        };
    }
}

[Endpoint("user/friend/delete")]
internal sealed class FriendDelete : Handler<Tov_NetFriendDelete.userData, Tov_NetFriendDelete.ResultInfo>
{
    protected override Tov_NetFriendDelete.ResultInfo Answer(Tov_NetFriendDelete.userData body, Call call)
    {
        call.Get<Friends>().Remove(body.friend_key, call);
        return new() { friend_key = body.friend_key };
    }
}

/// <summary>
/// Shows a friend's squad and soldiers. Everybody has as many soldiers as in the limit battle, and they are of their player's level. But the answer has no
/// place for the level if the friend is in no guild, and clients then show soldiers of level 1.
/// </summary>
[Endpoint("user/friend/detail")]
internal sealed class FriendDetail : Handler<Tov_NetFriendDetail.userData, Tov_NetFriendDetail.ResultInfo>
{
    /// <summary>Keys under which clients know the three troops: swords, spears and archers.</summary>
    private static readonly int[] Troops = [102, 103, 104];

    protected override Tov_NetFriendDetail.ResultInfo Answer(Tov_NetFriendDetail.userData body, Call call)
    {
        // The returned friend isn't used; the call is here for its check, ahead of any look at the
        // other player's squad.
        call.Get<Friends>().Require(body.friend_key);
        // Without a profile the request ends here, but the friend stays on the list until
        // FriendList is asked for.
        SquadProfile profile = SquadProfile.Of(body.friend_key, SquadNumber.Campaign1, call) ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER);
        string guild = GuildHall.UpToDate(call).NameOf(profile.Key);
        // Heroes' levels are stored one lower than clients read them: a copy with level 9 goes out
        // as 10. Grade and overpower go out unchanged.
        return new()
        {
            // To the client, an answer without this record means a friend without a guild.
            UserFriendDetail = guild.Length == 0 ? null : new()
            {
                guild_name = guild,
                soldier_swordman_lv = profile.Level,
                soldier_spearman_lv = profile.Level,
                soldier_archer_lv = profile.Level,
            },

            // What is called a troop's level is the number of its soldiers.
            UserFriendDetailFormation = [.. Troops.Select(static key =>
                new Tov_NetFriendDetail.UserFriendDetailFormationData { formation_key = key, formation_lv = Tov_PvpManager.LimitBattleSoldiers })],
            UserFriendDetailGeneral = [.. profile.Heroes.Select(static copy => new Tov_NetFriendDetail.UserFriendDetailGeneralData
            {
                general_key = copy.hero,
                user_general_lv = copy.level + 1,
                user_general_grade = copy.grade,
                user_general_overpower = copy.overpower,
            })],
        };
    }
}

[Endpoint("user/friend/heart")]
internal sealed class FriendHeart : Handler<Tov_NetFriendSendHeart.userData, Tov_NetFriendSendHeart.ResultInfo>
{
    protected override Tov_NetFriendSendHeart.ResultInfo Answer(Tov_NetFriendSendHeart.userData body, Call call)
    {
        Friends friends = call.Get<Friends>();
        // A single friend is sent as a list of one, so the rules are those of sending to all.
        friends.SendHearts([friends.Require(body.friend_key)], call);
        return new() { friendship_point = call.Get<Bag>()[Tov_Property.Heart], friendship_max_count = Friends.HeartsADay };
    }
}

[Endpoint("user/friend/heart/all")]
internal sealed class FriendHearts : Handler<NoData, Tov_NetFriendSendHeartAll.ResultInfo>
{
    protected override Tov_NetFriendSendHeartAll.ResultInfo Answer(NoData body, Call call)
    {
        Friends friends = call.Get<Friends>();
        // The fields are filled in the order in which they are written, so the hearts are sent
        // before the bag is read. With the two swapped, friendship_point would be the number from
        // before the sending. Friends whom SendHearts doesn't return are left out of the answer,
        // not listed with another result.
        return new()
        {
            UserFriendHeart = [.. friends.SendHearts(friends.list, call)
                .Select(static friend => new Tov_NetFriendSendHeartAll.FriendHeartData { friend_key = friend.key, friend_result = 1 })],
            friendship_point = call.Get<Bag>()[Tov_Property.Heart],
            friendship_max_count = Friends.HeartsADay,
        };
    }
}
