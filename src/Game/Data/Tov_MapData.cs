using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tables of battle maps. It belongs to its scene: a battle has one map, so the units read first are the units of the scene.</summary>
public sealed class Tov_MapData : kISingleton<Tov_MapData>
{
    [State]
    public MapUnitPointData? mapUnitData;

    [State]
    public List<TopMapData.Sheet>? topMapData;

    /// <summary>Who stands on the map. Once read, every later name gets the same answer.</summary>
    public MapUnitPointData.Param[] GetMapUnitPointData(string dataName)
    {
        mapUnitData ??= Read<MapUnitPointData>(dataName);
        return [.. mapUnitData?.param ?? []];
    }

    /// <param name="type">The tower, from 0.</param>
    /// <param name="index">The floor, from 0.</param>
    public TopMapData.Param? GetMapData(int type, int index)
    {
        topMapData ??= Read<TopMapData>(nameof(TopMapData))?.sheets;
        if (topMapData?.ElementAtOrDefault(type)?.list.At(index) is not { } row)
        {
            Log.Error($"Tower {type} has no map for floor {index + 1}");
            return null;
        }

        return row;
    }

    private static T? Read<T>(string name)
        where T : class
    {
        T? table = Tov_AssetLoader.Instance.GetScriptableFromFile<T>("mapdata", name);
        if (table == null)
        {
            Log.Error($"Table mapdata/{name} is missing");
        }

        return table;
    }
}
