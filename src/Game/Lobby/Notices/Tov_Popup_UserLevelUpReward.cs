using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lists the levels of the player, each with its first reward. Every level also brings points for the airship, which the list leaves out.</summary>
public sealed class Tov_Popup_UserLevelUpReward : Tov_Popup
{
    public CellList contents;

    /// <summary>Reserved: nothing uses it.</summary>
    public Node rewardTemplete => contents.Model;

    public override void SetPopup() => Tov_Popup_UserRewardItem.ShowAll(contents);
}

/// <summary>Shows the first reward of one level.</summary>
public sealed class Tov_Popup_UserRewardItem : Component
{
    public Text levelNum, rewardName;
    public Node rewardPos;

    /// <summary>The row's background, which tells whether the level has been reached. It is null in a list whose rows all look alike.</summary>
    public Picture? ground;

    /// <summary>The mark that shows when the level has been reached.</summary>
    public Node rewardComplete;

    /// <summary>Fills a list with all levels but the first, which brings nothing. The next one that the player will reach is in view.</summary>
    public static void ShowAll(CellList list)
    {
        int last = Tov_Data.Instance.GetUserLevelData().Length - 1;
        list.Show(Enumerable.Range(1, last), static (Tov_Popup_UserRewardItem row, int level) => row.SetItem(level));

        // Levels count from 0, so the list begins with level 1.
        int next = Math.Min(Tov_UserInfo.Instance.level + 1, last);
        list.ScrollTo(next - 1);
    }

    /// <param name="userLevel">The level whose reward shows, counted from 0.</param>
    public void SetItem(int userLevel)
    {
        int reached = Tov_UserInfo.Instance.level;
        levelNum.Value = $"{Format.LevelFrom0(userLevel)} {Tov_Language.STR("value_menu_goal")}";
        if (Tov_Data.Instance.GetUserLevelData(userLevel) is { } row)
        {
            int item = row.reward.FirstOrDefault();
            rewardName.Value = $"{ItemIcon.Name(item)}\n{Format.Count(row.rewardCount.FirstOrDefault())}";
            ItemIcon.Put(item, rewardPos);
        }

        rewardComplete.SetActive(reached >= userLevel);
        string look = (userLevel - reached) switch
        {
            <= 0 => "cell-done",
            1 => "cell-on",
            _ => "cell",
        };
        ground?.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", look);
    }
}
