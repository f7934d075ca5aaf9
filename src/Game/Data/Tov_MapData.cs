using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tables of a battle's map. Each scene has its own, since a battle has one map.</summary>
public sealed class Tov_MapData : kISingleton<Tov_MapData>
{
    [State]
    public MapUnitPointData? mapUnitData;

    [State]
    public List<TopMapData.Sheet>? topMapData;

    /// <summary>Who stands on the map. A scene has one map, so the first table that is asked for stays, whatever name is asked for later.</summary>
    public MapUnitPointData.Param[] GetMapUnitPointData(string dataName)
    {
        mapUnitData ??= Read<MapUnitPointData>(dataName);
        return [.. mapUnitData?.param ?? []];
    }

    /// <summary>The map of a tower's floor.</summary>
    /// <param name="type">The tower, counted from 0.</param>
    /// <param name="index">The floor, counted from 0.</param>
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
