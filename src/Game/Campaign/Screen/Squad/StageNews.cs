using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Who waits on a stage, and what a victory brings.</summary>
public sealed class StageNews : Component
{
    /// <summary>On the screen: how high a giant stands, and how large a hero is drawn at most.</summary>
    private const float LeaderHeight = 205, LeaderScale = 100;

    public Text stageName;

    /// <summary>The land on which the leader stands.</summary>
    public Picture land;

    /// <summary>Where the leader's figure stands: the boss, if there is one.</summary>
    public Node leaderPlace;

    /// <summary>Faces of those who follow the leader.</summary>
    public Picture[] enemies = [];

    /// <summary>What a victory brings.</summary>
    public Text gold, elixir, coins;

    /// <param name="stage">From 1.</param>
    /// <param name="row">Its row.</param>
    public void Show(int stage, ScenarioData.Param? row)
    {
        stageName.Value = Tov_Language.STR_Data(row?.name ?? "");
        gold.Value = Format.Number(row?.gold ?? 0);
        elixir.Value = Format.Number(row?.elixir ?? 0);
        coins.Value = Format.Number(row?.gp ?? 0);
        land.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("campaign", $"land-{((stage - 1) / Tov_Data.StagesInChapter) + 1}");
        int[] units = [.. Enemies(stage)];
        ShowLeader(units.FirstOrDefault());
        Sprite[] faces = [.. units.Skip(1).Select(HeroPortrait.Face).OfType<Sprite>().Take(enemies.Length)];
        foreach ((int i, Picture enemy) in enemies.Index())
        {
            enemy.Node.SetActive(i < faces.Length);
            enemy.Sprite = faces.ElementAtOrDefault(i);
        }
    }

    private void ShowLeader(int unit)
    {
        HeroPortrait.Stand([unit], [leaderPlace], "idle");
        float height = leaderPlace.GetBelow<Tov_Unit>()?.height ?? 1;
        leaderPlace.LocalScale = new Vector2(Math.Min(LeaderScale, LeaderHeight / height));
    }

    /// <summary>Everybody on the stage once, the boss first and soldiers last.</summary>
    private static IEnumerable<int> Enemies(int stage)
    {
        MapUnitPointData? map = Tov_AssetLoader.Instance.GetScriptableFromFile<MapUnitPointData>("mapdata", $"Map_Stage{stage:00}");
        return (map?.param ?? [])
            .Where(static unit => unit.unitId > 0)
            .OrderByDescending(static unit => unit.boss)
            .ThenBy(static unit => unit.unitType)
            .Select(static unit => unit.unitId)
            .Distinct();
    }
}
