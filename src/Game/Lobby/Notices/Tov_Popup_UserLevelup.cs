using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Tells that the player has reached a level, what it has brought, and what the next one will bring. Whoever has gained several levels before it opens reads
/// only of the last one.
/// </summary>
public sealed class Tov_Popup_UserLevelup : Tov_Popup
{
    public Text level;

    /// <summary>The places for the pictures, the names and the counts of the rewards. Only the first of each is used.</summary>
    public Node[] rewardPos = [];
    public Node[] nextRewardPos = [];
    public Text[] rewardName = [];
    public Text[] nextRewardName = [];
    public Text[] rewardCount = [];
    public Text[] nextRewardCount = [];
    public Node nextRewardPanel;

    /// <summary>The points for the airship that the level has brought.</summary>
    public Text statText;

    /// <summary>The list of all levels, once it has been opened from here. Reserved: nothing reads it.</summary>
    [State]
    public Tov_Popup_UserLevelUpReward? rewardPopup;

    public override void SetPopup()
    {
        int reached = Tov_UserInfo.Instance.level;
        level.Value = Format.LevelFrom0(reached);
        if (Tov_Data.Instance.GetUserLevelData(reached) is { } row)
        {
            ShowReward(row, rewardPos[0], rewardName[0], rewardCount[0]);

            // The second reward of every level is the airship's points.
            statText.Value = Format.Gain(row.rewardCount.ElementAtOrDefault(1));
        }

        UserLevelData.Param? next = Tov_Data.Instance.GetUserLevelData(reached + 1);
        nextRewardPanel.SetActive(next != null);
        if (next != null)
        {
            ShowReward(next, nextRewardPos[0], nextRewardName[0], nextRewardCount[0]);
        }
    }

    public void OnHeroMenu() => Leave(static main => main.GoOnErrand(Tov_MenuType.Hero));

    public void OnShopMenu() => Leave(static main => main.ShopMenu((int)Tov_ShopType.Gotcha));

    // Reserved: the popup has no buttons for the next three. They would only close it, since ChangeFomationUpMenu does nothing.

    public void OnFormationMenu() => Leave(static main => main.ChangeFomationUpMenu(type: 0));

    public void OnTreasureMenu() => Leave(null);

    public void OnSoldierMenu() => Leave(null);

    public void OnLevelUpRewardPopup() => rewardPopup = Popups.Open<Tov_Popup_UserLevelUpReward>();

    /// <summary>Closes the popup, and goes to a menu if the main scene is still there.</summary>
    private void Leave(Action<Tov_MainUI>? way)
    {
        Close();
        if (Tov_MainUI.InstanceOrNone is { } main)
        {
            way?.Invoke(main);
        }
    }

    /// <summary>Shows the first reward of a level.</summary>
    private static void ShowReward(UserLevelData.Param row, Node place, Text name, Text count)
    {
        int item = row.reward.FirstOrDefault();
        ItemIcon.Put(item, place);
        name.Value = ItemIcon.Name(item);
        count.Value = Format.Count(row.rewardCount.FirstOrDefault());
    }
}
