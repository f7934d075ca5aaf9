using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows the banners of the event shop's offers in turn, and opens the offer that is pressed. Reserved: it lies in the shop's template, but no screen starts
/// it, only the gallery.
/// </summary>
public sealed class Tov_LobbyBannerManager : Component
{
    private const float SecondsPerBanner = 10;
    private const float BannerScale = 0.7f;

    public Node bannerPos;

    [State]
    public List<EventShopData.Param> eventShopData = [];

    [State]
    public List<Node> bannerObject = [];

    [State]
    public Tov_Popup? popup;

    /// <summary>The place in <see cref="bannerObject"/> of the banner that shows.</summary>
    [State]
    public int bannerIndex;

    public bool isLoaded { get; private set; }

    public bool isOpenPopup => popup.Exists();

    /// <summary>Makes the banners, and begins to show them in turn.</summary>
    public void SetBanners()
    {
        if (isLoaded)
        {
            return;
        }

        isLoaded = true;
        eventShopData = Tov_Data.Instance.GetEventShopData();
        foreach (EventShopData.Param row in eventShopData.Where(static row => row.type > 0))
        {
            AddBanner(row);
        }

        StartRoutine(Rotate());
    }

    public void OnClickBanner(int bannerId) => OpenPopup(bannerId, actionClose: null);

    /// <param name="bannerId">The row of the event shops whose offer opens.</param>
    /// <param name="actionClose">Runs when the popup has been closed.</param>
    public void OpenPopup(int bannerId, Action? actionClose)
    {
        if (Tov_Data.Instance.GetEventShopData(bannerId) is { } row)
        {
            popup = Popups.OpenEvent<Tov_Event_Popup>(
                row.popup,
                opened =>
                {
                    opened.shopRow = row;
                    opened.deep = row.page;
                    opened.closed = actionClose;
                });
        }
    }

    /// <summary>Opens any popup of the events. Reserved: nothing calls it.</summary>
    /// <param name="name">A template of package "event".</param>
    /// <param name="actionClose">Runs when the popup has been closed.</param>
    public void OpenPopup(string name, Action? actionClose) =>
        popup = Popups.OpenEvent<Tov_Popup>(name, opened => opened.closed = actionClose);

    public void BackButton() => popup?.Close();

    /// <summary>Goes on with the banner that shows. The routine has ended when the shop was hidden.</summary>
    protected override void OnEnabled()
    {
        if (isLoaded)
        {
            StartRoutine(Rotate());
        }
    }

    private void AddBanner(EventShopData.Param row)
    {
        if (Tov_EventBanner.Make(row, bannerPos, OnClickBanner) is { } banner)
        {
            banner.Get<Tov_EventBanner>()!.UseLargeLetters();
            banner.LocalScale = new Vector2(BannerScale);
            banner.SetActive(false);
            bannerObject.Add(banner);
        }
    }

    private IEnumerator<Wait> Rotate()
    {
        while (bannerObject.Count > 0)
        {
            bannerObject[bannerIndex].SetActive(true);
            yield return Wait.Seconds(SecondsPerBanner);
            bannerObject[bannerIndex].SetActive(false);
            bannerIndex = (bannerIndex + 1) % bannerObject.Count;
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The lowest level of players to whom an offer's goods are sold.</summary>
    public int GetProductMinLevel(int bannerId, int index) => Goods(bannerId, index)?.minlevel ?? 0;

    /// <summary>The highest level of players to whom an offer's goods are sold.</summary>
    public int GetProductMaxLevel(int bannerId, int index) => Goods(bannerId, index)?.maxlevel ?? 0;

    /// <summary>One of the goods of an offer.</summary>
    /// <param name="bannerId">The row of the event shops that has the offer.</param>
    /// <param name="index">The place of the goods in the offer, counted from 0.</param>
    private static EventShopItem.Param? Goods(int bannerId, int index) =>
        Tov_Data.Instance.GetEventShopData(bannerId) is { } row
            ? Tov_Data.Instance.GetEventShopItem(row.gid.ElementAtOrDefault(index))
            : null;
}
