using Stagecraft;

namespace Hollin.TovRPG;

// Parts of a larger tower, with a shop. Reserved: no screen of the game shows them. DormantTowerPopups.cs says why they are kept.

/// <summary>A floor that can be pressed, with the flag of its element.</summary>
public sealed class Tov_TopFloorUI : Component
{
    /// <summary>The flags, in the order of the <see cref="Tov_Element"/>s.</summary>
    private static readonly string[] flagIcon = ["vudodide_04", "vudodide_03", "vudodide_05", "vudodide_06"];

    public Text floorNumber;
    public Picture nationFlag;
    public Node selectObject;

    [State]
    public Action<int>? onClick;

    [State]
    public int floorNum;

    /// <param name="flag">The element from 1, or 0 to keep the flag that shows.</param>
    public void SetFloor(int floor, int flag)
    {
        floorNum = floor;
        floorNumber.Value = Tov_Language.STR_C("value_Floor", Ink.Plain, Format.Number(floor));
        if (flag > 0)
        {
            nationFlag.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", flagIcon[flag - 1]);
        }

        SetSelect(false);
    }

    public void SetSelect(bool on) => selectObject.SetActive(on);

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => onClick?.Invoke(floorNum));
}

/// <summary>Holds the data of a floor in the normal tower, but shows nothing. Reserved: nothing fills it.</summary>
public sealed class Tov_TopFloorInfo : Component
{
    [State]
    public TopInfo.Param? floorData;

    [State]
    public bool isClear;

    public void SetFloorInfo(int floor, bool cleared)
    {
        floorData = Tov_Data.Instance.GetTopInfoData(Tov_TopManager.NormalTower, floor);
        isClear = cleared;
    }
}

/// <summary>An enemy of a floor.</summary>
public sealed class Tov_TopEnemyInfoItem : Component
{
    public Picture thumnail, worthIcon, opwerPowerIcon, gradeIcon;
    public Text heroName, skillCoolNum;

    /// <param name="coolDown">How far the first skill is charged, from 0 to 1.</param>
    public void SetEnemyInfo(Tov_InvenHeroData hero, float coolDown)
    {
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;
        thumnail.Sprite = HeroPortrait.SmallOnDormantScreens(hero.heroId);
        worthIcon.Sprite = assets.GetSpriteFromFile("interface", $"commonimg_a0{hero.worth}");
        gradeIcon.Sprite = assets.GetSpriteFromFile("interface", $"rank_icon_0{hero.grade}");
        opwerPowerIcon.Node.SetActive(hero.overpower > 0);
        if (hero.overpower > 0)
        {
            opwerPowerIcon.Sprite = assets.GetSpriteFromFile("interface", $"commonimg_a07_0{hero.overpower - 1}");
        }

        string level = Format.LevelFrom0(hero.level);
        heroName.Value = $"{HeroPortrait.Name(hero.heroId)} <color={Ink.Name}><size=15>{level}</size></color>";
        skillCoolNum.Value = Tov_Language.STR("value_Tower_start_cooltime", Format.Number((int)MathF.Round(coolDown * 100)));
    }
}

/// <summary>An item in the tower's shop.</summary>
public sealed class Tov_TopItemShopItem : Component
{
    public Picture itemIcon, selectImage;
    public Text itemCount, itemLevel;

    [State]
    public int index;

    [State]
    public Action<int>? actionSelect;

    [State]
    public TopShopData.Param? itemData;

    public void SetItemInfo(TopShopData.Param row, int index)
    {
        itemData = row;
        this.index = index;
        Select(false);
        if (Tov_Data.Instance.GetTopItemData(row.itemtype) is { } item)
        {
            itemIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"tower_Item0_{item.code:00}");
            itemLevel.Value = Format.Level(item.level);
        }
    }

    /// <param name="left">How many of the item are left in the shop.</param>
    public void UpdateCount(int left) => itemCount.Value = Format.Number(left);

    public void Select(bool on) => selectImage.Node.SetActive(on);

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => actionSelect?.Invoke(index));
}
