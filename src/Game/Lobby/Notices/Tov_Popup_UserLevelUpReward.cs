using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What every level of the player brings.</summary>
public sealed class Tov_Popup_UserLevelUpReward : Tov_Popup
{
    /// <summary>The highest level as the tables count it, from 0.</summary>
    private const int LastLevel = 59;

    /// <summary>Holds the rows.</summary>
    public Node contents;

    /// <summary>The model of all rows.</summary>
    public Node rewardTemplete;

    public override void SetPopup()
    {
        for (int level = 1; level <= LastLevel; level++)
        {
            Stage.Copy(rewardTemplete, contents).Get<Tov_Popup_UserRewardItem>()?.SetItem(level);
        }
    }
}

/// <summary>The reward of one level.</summary>
public sealed class Tov_Popup_UserRewardItem : Component
{
    public Text levelNum, rewardName;
    public Node rewardPos;

    /// <summary>The level was reached.</summary>
    public Node rewardComplete;

    /// <param name="userLevel">From 0.</param>
    public void SetItem(int userLevel)
    {
        levelNum.Value = $"Lv.{userLevel + 1} {Tov_Language.STR("value_menu_goal")}";
        if (Tov_Data.Instance.GetUserLevelData(userLevel) is { } row)
        {
            int item = row.reward.FirstOrDefault();
            string count = Tov_Language.STR("value_menu_count", row.rewardCount.FirstOrDefault().ToString("N0", CultureInfo.InvariantCulture));
            rewardName.Value = $"{ItemIcon.Name(item)}\n{count}";
            ItemIcon.Put(item, rewardPos);
        }

        rewardComplete.SetActive(Tov_UserInfo.Instance.level >= userLevel);
        Node.SetActive(true);
    }
}
