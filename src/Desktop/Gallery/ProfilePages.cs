using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The player's profile, and the popups that it opens.</summary>
internal sealed class ProfilePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("profile") { Steps = "tap card\nwait cup", Open = ShowTrophies },
        new GamePage("popup-ProfileSelect") { Days = 30, Open = static () => Popups.Open<Tov_Popup_ProfileSelect>() },
        new GamePage("popup-FamePointInfo") { Open = static () => Popups.Open<Tov_Popup_FamePointInfo>() },
    ];

    /// <summary>Puts a trophy of each contest into the cabinet, in all three metals. No account has won them all.</summary>
    private static void ShowTrophies()
    {
        Tov_UserTropyItem[] places = [.. Tov_MainUI.Instance.profile!.Node.GetAllBelow<Tov_UserTropyItem>().Where(static place => place.Node.ActiveSelf)];
        const int Contests = 5;
        for (int i = 0; i < Contests; i++)
        {
            places[i].SetTrophy(new UserTrophyData { trophy_type = i, rank = (i % 3) + 1, reg_time = "2026-04-12" });
        }
    }
}
