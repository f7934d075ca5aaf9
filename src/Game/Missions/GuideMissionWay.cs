using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Reads the guide missions' table: where each mission can be done, and whether the player has fulfilled it already.</summary>
internal static class GuideMissionWay
{
    /// <summary>Opens the mission's place. If the campaign hasn't unlocked that yet, the player is told so and led to the campaign.</summary>
    public static void Go(int mission)
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        MissionData.Param? row = Row(mission);
        if (UnlockStageOf(row?.place) is { } stage && !Tov_WorldMenuUI.IsOpen(stage))
        {
            Tov_WorldMenuUI.TellClosed(stage);
            GoToCampaign();
            return;
        }

        switch (row?.place)
        {
            case GuidePlace.Campaign:
                GoToCampaign();
                break;
            case GuidePlace.Draws:
                main.ShopMenu((int)Tov_ShopType.Gotcha);
                break;
            case GuidePlace.ItemShop:
                main.ShopMenu((int)Tov_ShopType.ItemShop);
                break;
            case GuidePlace.Heroes:
                main.GoOnErrand(Tov_MenuType.Hero, (int)(row.counted switch
                {
                    MissionEvent.HeroRetired => Tov_HeroMenuUI.TapType.Decomposition,
                    MissionEvent.HeroCombined => Tov_HeroMenuUI.TapType.Composition,
                    _ => Tov_HeroMenuUI.TapType.Hero,
                }));
                break;
            case GuidePlace.Equipment:
                main.GoOnErrand(Tov_MenuType.Equipment, row.counted switch
                {
                    MissionEvent.EquipmentMade => Tov_EquipmentUI.Crafting,
                    MissionEvent.EquipmentCombined => Tov_EquipmentUI.Combining,
                    _ => 0,
                });
                break;
            case GuidePlace.Airship:
                main.OnBtnFlyShp();
                break;
            case GuidePlace.Exploration:
                main.ChangeMenu(Tov_MenuType.Exploration);
                break;
            case GuidePlace.WeekDungeon:
                main.ChangeMenu(Tov_MenuType.WeekDungeon);
                break;

            // The world menu leads on to these two. For the arena it asks the server first.
            case GuidePlace.Arena:
                main.ChangeMenu(Tov_MenuType.World, (int)Tov_MenuType.Pvp);
                break;
            case GuidePlace.Tower:
                // The first tower admits heroes of all elements.
                Tov_UserInfo.Instance.topManager.SelectTowerType = Tov_TopManager.NormalTower;
                main.ChangeMenu(Tov_MenuType.World, (int)Tov_MenuType.Top);
                break;
        }
    }

    /// <summary>
    /// How far the player is with a mission that asks for something the client knows, such as a hero's level. It is null for missions that count what the
    /// player does, since the server keeps those counts.
    /// </summary>
    public static int? Progress(int mission)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        return Row(mission)?.goal switch
        {
            // Stages count from 0, so the number of the next one is also how many are won.
            GuideGoal.StagesWon => player.scenarioManager.CurOpenStage,

            // The game counts heroes' levels from 0, and the table as players read them.
            GuideGoal.HeroLevel => player.heroInven.GetItems().Select(static hero => hero.level + 1).DefaultIfEmpty().Max(),

            // In spite of its name, skillPoint has the levels of the airship's elements.
            GuideGoal.AirshipLevel => player.skillPoint.Max(),
            _ => null,
        };
    }

    /// <summary>Whether the player has reached the goal already. It is always false where <see cref="Progress"/> is null.</summary>
    public static bool IsDone(int mission) => Progress(mission) >= Row(mission)?.count;

    private static void GoToCampaign()
    {
        if (Tov_MainUI.Instance.curMenu is Tov_MapMenuUI map)
        {
            // The player sees the map already, so the next stage's window can open at once.
            map.OpenNextStage();
        }
        else
        {
            Tov_MainUI.Instance.StartRoutine(OpenMapAtNextStage(Tov_MainUI.Instance));
        }
    }

    private static IEnumerator<Wait> OpenMapAtNextStage(Tov_MainUI main)
    {
        main.ChangeMenu(Tov_MenuType.ScenarioMap);

        // On the way from the world menu a curtain falls first.
        while (main.IsChanging)
        {
            yield return Wait.Frame;
        }

        (main.curMenu as Tov_MapMenuUI)?.TurnToNextStage();
    }

    /// <summary>The stage of the campaign that opens a place; null for one that is always open.</summary>
    private static int? UnlockStageOf(GuidePlace? place) => place switch
    {
        GuidePlace.Exploration => UnlockStage.Exploration,
        GuidePlace.WeekDungeon => UnlockStage.WeekDungeon,
        GuidePlace.Arena => UnlockStage.Arena,
        GuidePlace.Tower => UnlockStage.Tower,
        _ => null,
    };

    private static MissionData.Param? Row(int mission) => Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, mission);
}
