using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tab with a banner for each event and offer, filtered by category.</summary>
public sealed class Tov_ShopPanel_Event : Tov_ShopPanelUI
{
    /// <summary>The place of the button that lists everything.</summary>
    private const int Everything = 0;

    /// <summary>The buttons of the categories. The first one lists everything, and each of the others one type of rows.</summary>
    public Tov_EventShop_Select[] selectButton = [];

    public Text emptyText;

    /// <summary>The parent of the banners.</summary>
    public Node contents;

    /// <summary>The category in view, or -1 before the first one.</summary>
    [State]
    public int curSelectButton = -1;

    [State]
    public List<Node> bannerObject = [];

    /// <summary>Whether a popup of the events was open in the last frame.</summary>
    private bool wasCovered;

    private static bool IsCovered => !Tov_GameEventManager.Instance.popupClose;

    public override void SetShopItem()
    {
        ShowInfos();
        if (curSelectButton < 0)
        {
            // Each button names the number of its offers.
            foreach ((int i, Tov_EventShop_Select button) in selectButton.Index())
            {
                button.SetSelectButton(i, Listed(i).Count);
            }

            SelectButton(Everything);
        }
    }

    public void SelectButton(int index)
    {
        if (index == curSelectButton)
        {
            return;
        }

        selectButton.ElementAtOrDefault(curSelectButton)?.SelectButton(false);
        curSelectButton = index;
        selectButton[index].SelectButton(true);
        bannerObject.ForEach(static banner => banner.Destroy());
        bannerObject = [.. Listed(index).Select(row => Tov_EventBanner.Make(row, contents, OnClickBanner)).OfType<Node>()];
        emptyText.Node.SetActive(bannerObject.Count == 0);
    }

    /// <summary>Opens the popup of the event or offer that a banner belongs to.</summary>
    public void OnClickBanner(int bannerId) => Tov_GameEventManager.Instance.OpenEventShopPopup(bannerId);

    /// <summary>What the player has done in a popup may have ended what a banner tells of.</summary>
    protected override void OnUpdate()
    {
        if (wasCovered && !IsCovered)
        {
            ShowInfos();
        }

        wasCovered = IsCovered;
    }

    private void ShowInfos() => bannerObject.ForEach(static banner => banner.Get<Tov_EventBanner>()!.ShowInfo());

    /// <summary>The rows that a category's button lists.</summary>
    private static List<EventShopData.Param> Listed(int button) =>
        Tov_Data.Instance.GetEventShopData().FindAll(row => button == Everything || row.type == button - 1);
}

/// <summary>The button of one category of the event tab.</summary>
public sealed class Tov_EventShop_Select : Component
{
    public Text textName;

    /// <summary>The look of the selected button.</summary>
    public Node selectIcon;

    public Colour crTextOn, crTextOff;

    /// <summary>The button's place among the others. Reserved: nothing reads it.</summary>
    [State]
    public int index;

    public void SetSelectButton(int index, int count)
    {
        this.index = index;
        textName.Value = $"{Tov_Language.STR($"value_event_list_{index}")} ({count})";
        SelectButton(false);
    }

    public void SelectButton(bool bOn)
    {
        selectIcon.SetActive(bOn);
        textName.Colour = bOn ? crTextOn : crTextOff;
    }
}
