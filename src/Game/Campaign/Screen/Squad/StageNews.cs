using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells who waits on a stage, and what a victory brings.</summary>
public sealed class StageNews : Component
{
    /// <summary>The height in units of the screen to which a giant is scaled down, and the scale of everybody else.</summary>
    private const float LeaderHeight = 205, LeaderScale = 100;

    public Text stageName;

    /// <summary>The land on which the leader stands.</summary>
    public Picture land;

    /// <summary>The place for the figure of the leader. That is the boss, if there is one.</summary>
    public Node leaderPlace;

    /// <summary>The faces of those who follow the leader.</summary>
    public Picture[] enemies = [];

    /// <summary>The gold, the elixir and the guild coins that a victory brings.</summary>
    public Text gold, elixir, coins;

    /// <param name="stage">The stage, counted from 1 over the whole campaign.</param>
    /// <param name="row">The stage's row of the table.</param>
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

    /// <summary>The ids of all who wait on a stage. Each is listed once, the boss first and the soldiers last.</summary>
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
