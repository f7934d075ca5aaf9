using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>Who stands on a stage's map, and so how much a client can have picked up there. More than that is cut off.</summary>
internal sealed class StageField
{
    /// <summary>The coins of a battle bring about 450 gold. With three times as much somebody was lucky.</summary>
    private const int MostGold = 3 * 450;

    /// <summary>Each hero drops one thing, and so does each of at most three boxes.</summary>
    private const int MostBoxes = 3;

    private readonly int heroes;
    private readonly int bosses;

    public StageField(int stage, Call call)
        : this($"Map_Stage{stage:00}", call)
    {
    }

    /// <param name="map">The name of a map's table, such as a dungeon's.</param>
    public StageField(string map, Call call)
    {
        List<MapUnitPointData.Param> units = call.Table<MapUnitPointData>("mapdata", map).param;
        heroes = units.Count(static unit => unit is { unitId: > 0, unitType: 0 });
        bosses = units.Count(static unit => unit is { unitId: > 0, boss: > 0 });
    }

    public int Gold(int reported) => Limit("gold", reported, MostGold);

    /// <summary>Only rewards fall: flasks, stones and scraps.</summary>
    public IEnumerable<(Tov_Property Item, int Count)> Items(IEnumerable<Tov_NetStageEnd.ItemData> reported)
    {
        int left = heroes + MostBoxes;
        foreach (Tov_NetStageEnd.ItemData item in reported)
        {
            bool falls = (Tov_Property)item.type is (>= Tov_Property.Upgrade_1 and <= Tov_Property.Promotion_5)
                or (>= Tov_Property.Equip_Material_0 and <= Tov_Property.Equip_Material_4);
            int count = Limit($"item {item.type}", item.cnt, falls ? left : 0);
            left -= count;
            if (count > 0)
            {
                yield return ((Tov_Property)item.type, count);
            }
        }
    }

    /// <summary>The client counts the player's own fallen heroes too, so a higher number is nothing to warn of.</summary>
    public int HeroesBeaten(Mission[] reported, Call call) => Math.Clamp(MissionBook.Reported(reported, MissionEvent.HeroBeaten, call), 0, heroes);

    public int BossesBeaten(Mission[] reported, Call call) => Limit("bosses", MissionBook.Reported(reported, MissionEvent.BossBeaten, call), bosses);

    private static int Limit(string what, int reported, int most)
    {
        int count = Math.Clamp(reported, 0, most);
        if (count != reported)
        {
            Log.Warn($"{reported} of {what} reported, {count} counted");
        }

        return count;
    }
}
