using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Makes a few new friends a day until the list is full, and sends them all a heart.</summary>
internal sealed class SendingHearts(Visit visit) : Habit(visit)
{
    private const int NewFriendsADay = 5;

    public override void Follow()
    {
        Tov_FriendUI panel = Ways.FromLobby<Tov_FriendUI>("friends");
        CellList found = panel.addPanel.friendObjects;
        Tov_FriendManager friends = Player.friendManager;
        for (int added = 0; added < NewFriendsADay && friends.FriendCount < friends.maxFriendNum; added++)
        {
            // Only the first round has to open the tab.
            Ways.Select(panel.tabs, Tov_FriendUI.AddTab);
            if (found.Cells<Tov_FriendAddListItem>().Any(IsStranger))
            {
                Hands.TapCell<Tov_FriendAddListItem>(found, IsStranger, "addFriend");
                Hands.Settle();
            }
        }

        Ways.Select(panel.tabs, Tov_FriendUI.ListTab);
        if (friends.AwaitsHeart)
        {
            Hands.Tap("sendAll");
            Hands.Settle();
        }

        // Whoever was added stays in the list, as a friend.
        static bool IsStranger(Tov_FriendAddListItem row) => !row.isFriend.ActiveSelf;
    }
}
