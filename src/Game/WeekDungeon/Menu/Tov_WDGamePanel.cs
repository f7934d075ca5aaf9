using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One dungeon in the list of a day.</summary>
public sealed class Tov_WDGamePanel : Component
{
    public Picture backImage, icon, itemIcon;
    public Text heroName, missionName;

    [State]
    public Action<int>? actionSelect;

    /// <summary>The panel's place in the list, counted from 0, and the dungeon's id in its table.</summary>
    [State]
    public int index, dungeonId;

    /// <summary>Whether the panel is the selected one. Only the measurements in "bench" read it.</summary>
    [State]
    public bool bSelect;

    public void SetPanel(WeekDungeonInfo.Param row)
    {
        dungeonId = row.id;
        icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"WeekHeroIcon{dungeonId - 1}");

        // All difficulties bring the same item, only more of it.
        itemIcon.Sprite = ItemIcon.Sprite((Tov_Property)row.reward[0]);
        heroName.Value = Tov_Language.STR_Data(row.heroName);
        missionName.Value = Tov_Language.STR_Data(row.info);
    }

    public void SelectPanel(bool select)
    {
        bSelect = select;
        backImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", select ? "UI_Week_box02" : "UI_Week_box01");
    }

    public void OnBtnSelect() => actionSelect?.Invoke(index);
}
