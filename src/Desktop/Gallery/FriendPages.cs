/*
 * Builds gallery pages that tap their way from the lobby to the friends screen and differ in how
 * many friends the account gets beforehand; the last one also starts a search by a direct call
 * once its steps have been played.
 */
using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The lists of friends and of players who could become some.</summary>
internal sealed class FriendPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("friends") { Prepare = static call => call.GiveFriends(8), Steps = "tap friends\nwait hero0" },
        new GamePage("friends-none") { Steps = "tap friends\nwait noFriends" },
        new GamePage("friends-find") { Steps = "tap friends\nwait noFriends\ntap findTab\nwait addFriend" },
        new GamePage("friends-found") { Prepare = static call => call.GiveFriends(1), Steps = "tap friends\nwait hero0\ntap findTab\nwait addFriend", Open = FindFriend },
    ];

    /// <summary>Searches for somebody who is a friend already.</summary>
    private static void FindFriend()
    {
        Tov_FriendAddPanel find = ((Tov_FriendUI)Tov_MainUI.Instance.friend!).addPanel;
        // Relies on the page's GiveFriends(1): without a friend there is no entry 0 to take the
        // nickname from.
        find.inputName.Value = Tov_UserInfo.Instance.friendManager.friendList[0].userInfo.nickname;
        find.RequestFriendSearch();
    }
}
