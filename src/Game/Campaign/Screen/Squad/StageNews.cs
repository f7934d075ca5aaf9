using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Who waits on a stage and what a victory brings.</summary>
public sealed class StageNews : Component
{
    public Text stageName;

    /// <summary>Faces of the enemies, the boss first.</summary>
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
        Sprite[] faces = [.. Faces(stage).Take(enemies.Length)];
        foreach ((int i, Picture enemy) in enemies.Index())
        {
            enemy.Node.SetActive(i < faces.Length);
            enemy.Sprite = faces.ElementAtOrDefault(i);
        }
    }

    private static IEnumerable<Sprite> Faces(int stage)
    {
        MapUnitPointData? map = Tov_AssetLoader.Instance.GetScriptableFromFile<MapUnitPointData>("mapdata", $"Map_Stage{stage:00}");
        return (map?.param ?? [])
            .Where(static unit => unit.unitId > 0)
            .OrderByDescending(static unit => unit.boss)
            .ThenBy(static unit => unit.unitType)
            .Select(static unit => unit.unitId)
            .Distinct()
            .Select(HeroPortrait.Face)
            .OfType<Sprite>();
    }
}
