using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battle of the campaign without lobby and server: a squad of one's choice on any stage.</summary>
public sealed record BattleTrial
{
    /// <summary>From 1 to 120.</summary>
    public int Stage { get; init; } = 1;

    /// <summary>Hero ids, the leader first.</summary>
    public int[] Squad { get; init; } = [2017, 1001, 3001, 2005, 1004];

    /// <summary>Of all heroes, from 1.</summary>
    public int Level { get; init; } = 1;

    /// <summary>Of all heroes, from 0.</summary>
    public int Grade { get; init; }

    /// <summary>The heroes cast by themselves.</summary>
    public bool Auto { get; init; } = true;

    /// <summary>Furnishes the stage and sets the battle going.</summary>
    public Tov_SceneController Begin()
    {
        FillPlayer();
        if (Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "Stage") is not { } scene)
        {
            throw new InvalidOperationException("The content has no battle scene.");
        }

        Tov_SceneController conductor = scene.GetBelow<Tov_SceneController>()!;
        conductor.sceneInit = true;
        conductor.bAutoPlay = Auto;
        conductor.Init(Tov_SceneGameType.Scenario);
        Tov_UnitManager.Instance.SetAutoSkill(Auto);
        conductor.After(0.5f, conductor.StartScene);
        return conductor;
    }

    private void FillPlayer()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.Init();
        player.InitSquads();
        player.maxTicket = player.ticket = 30;
        player.tutorialLevel = (int)TutorialType.End;
        player.scenarioManager.CurSelectStage = Stage - 1;
        player.scenarioManager.CurSelectChapter = (Stage - 1) / player.scenarioManager.StageCountInChapter;
        player.scenarioManager.scenarioInfos.openStage = Math.Max(Stage, 8);
        for (int slot = 0; slot < Squad.Length; slot++)
        {
            int key = 1000 + slot;
            HeroRow(Squad[slot], key);
            player.SetScenarioHero(0, slot, key);
        }
    }

    private void HeroRow(int id, int key)
    {
        if (Tov_Data.Instance.GetHeroParam(id) is not { } row)
        {
            Log.Error($"Hero {id} stands in no table");
            return;
        }

        int perLevel = Tov_Data.Instance.GetPromotionParam(row.worth, 0)?.getExp.FirstOrDefault() ?? 0;
        Tov_UserInfo.Instance.heroInven.AddItem(
            new Tov_InvenHeroData
            {
                invenKey = key,
                heroId = id,
                heroName = row.name,
                worth = row.worth,
                element = row.nation - 1,
                grade = Grade,
                level = Level - 1,
                exp = perLevel * (Level - 1),
                count = 1,
            },
            countup: false);
    }
}
