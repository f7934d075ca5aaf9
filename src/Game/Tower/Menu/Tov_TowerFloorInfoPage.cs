using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows who waits on a floor, and its rewards. The page's parameter is the floor.</summary>
public sealed class Tov_TowerFloorInfoPage : Tov_TowerPage
{
    public Text title;
    public Picture room;
    public FloorRewards rewards;
    public Tov_TowerEnemyInfo[] enemyInfos = [];

    /// <summary>The floor that shows. Reserved: nothing else reads it.</summary>
    [State]
    public int floor;

    public override void Open()
    {
        base.Open();
        floor = parameter;
        if (Towers.FloorData(floor) is { } data)
        {
            SetFloorInfo(data.floorData);
        }
    }

    public void SetFloorInfo(TopInfo.Param row)
    {
        title.Value = Tov_Language.STR("value_Tower_result_clear", Format.Number(row.floor));
        room.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("towerroom", $"room-{Towers.SelectTowerType}");
        rewards.Show(row, row.floor < Towers.playFloor ? RewardState.Claimed : RewardState.Plain);
        foreach ((int i, Tov_TowerEnemyInfo info) in enemyInfos.Index())
        {
            // A floor may have fewer enemies than the page has places.
            int enemy = row.enemy.ElementAtOrDefault(i);
            CharacterData.Param? hero = enemy == 0 ? null : Tov_Data.Instance.GetHeroParam(enemy);
            info.Node.SetActive(hero != null);
            if (hero != null)
            {
                // The floor's row counts levels and grades from 1, and the record of a hero counts them from 0. Overpower is the number of steps in both.
                info.SetEnemyInfo(new Tov_InvenHeroData
                {
                    heroId = enemy,
                    heroName = hero.name,
                    element = hero.Element,
                    worth = hero.Rarity,
                    level = row.level[i] - 1,
                    grade = row.Grade[i] - 1,
                    overpower = row.Overpower[i],
                });
            }
        }
    }
}

/// <summary>One enemy of a floor: the figure in the room, and the card below it.</summary>
public sealed class Tov_TowerEnemyInfo : Component
{
    public Tov_HeroIcon_F heroIcon;
    public Text heroName, element;
    public Node figurePlace;

    public void SetEnemyInfo(Tov_InvenHeroData hero)
    {
        heroIcon.SetIcon(hero);
        heroName.Value = $"{Tov_Language.STR_Data(hero.heroName)} <color={Ink.OnDark}>{Format.LevelFrom0(hero.level)}</color>";
        element.Value = Tov_Language.STR("element", Tov_Language.STR($"element_{hero.element}"));
        HeroPortrait.Replace(hero.heroId, figurePlace, "idle");
    }
}
