namespace Hollin.TovRPG;

/// <summary>Where each guide mission can be done, and which of them can be done before they are asked for.</summary>
internal static class GuideMissionWay
{
    private const int DrawTab = 3, ItemTab = 2;

    private static readonly (int[] Missions, Action<Tov_MainUI> Way)[] Ways =
    [
        ([1, 2, 3, 7, 12, 17, 20, 26, 31, 38, 44, 50, 56, 63], static main => main.ChangeMenu(Tov_MenuType.ScenarioMap, 0)),
        ([4, 22, 35, 53], static main => main.ShopMenu(DrawTab)),
        ([14, 41, 65], static main => main.ShopMenu(ItemTab)),

        // Levels, promotions and all else that is done to heroes.
        ([5, 8, 9, 10, 16, 21, 23, 24, 29, 33, 36, 37, 39, 40, 48, 49, 57, 59, 60, 61, 64, 66, 69], static main => main.ChangeMenu(Tov_MenuType.Hero, 0)),
        ([15, 27, 34, 43, 47, 54, 58, 70], static main => main.ChangeMenu(Tov_MenuType.Equipment, 0)),
        ([13, 28, 42, 62], static main => main.OnBtnFlyShp()),
        ([6, 18, 51], static main => main.ChangeMenu(Tov_MenuType.Exploration, 0)),
        ([11, 32, 55], static main => main.ChangeMenu(Tov_MenuType.WeekDungeon, 0)),

        // The world menu asks the server before it lets anybody in.
        ([19, 30, 45, 52, 67], static main => main.ChangeMenu(Tov_MenuType.World, (int)Tov_MenuType.Pvp)),
        ([25, 46, 68], static main => main.ChangeMenu(Tov_MenuType.World, (int)Tov_MenuType.Top)),
    ];

    /// <summary>Stages that must be cleared.</summary>
    private static readonly Dictionary<int, int> Stages = Needs((3, 5), (7, 11), (12, 18), (17, 24), (20, 30), (26, 37), (31, 42), (38, 47), (44, 52), (50, 57), (56, 62), (63, 67));

    /// <summary>Levels that a hero must have passed, from 0.</summary>
    private static readonly Dictionary<int, int> HeroLevels = Needs((5, 8), (16, 28), (33, 48), (49, 58), (61, 78), (66, 98));

    /// <summary>Levels that an element of the airship must have passed.</summary>
    private static readonly Dictionary<int, int> ShipLevels = Needs((13, 2), (28, 3), (42, 5), (62, 8));

    public static void Go(int mission) =>
        Array.Find(Ways, way => way.Missions.Contains(mission)).Way?.Invoke(Tov_MainUI.Instance);

    public static bool IsDone(int mission)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        return (Stages.TryGetValue(mission, out int stages) && player.scenarioManager.CurOpenStage >= stages)
            || (HeroLevels.TryGetValue(mission, out int level) && player.heroInven.GetItems().Any(hero => hero.level > level))
            || (ShipLevels.TryGetValue(mission, out int ship) && player.skillPoint.Any(point => point > ship));
    }

    private static Dictionary<int, int> Needs(params ReadOnlySpan<(int Mission, int Number)> needs)
    {
        var all = new Dictionary<int, int>();
        foreach ((int mission, int number) in needs)
        {
            all.Add(mission, number);
        }

        return all;
    }
}
