using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>Who stands on a stage's map, and thus how much a player can have picked up there. What a client reports beyond that isn't paid.</summary>
internal sealed class StageField
{
    /// <summary>The most gold that a battle can bring. Its coins are usually worth 450, and a lucky player may find three times as much.</summary>
    private const int MostGold = 3 * 450;

    /// <summary>The type of a hero in a map's table. Soldiers have the others.</summary>
    private const int HeroType = (int)Tov_MapUnitPoint.MapUnitType.Hero;

    private readonly int heroes;
    private readonly int bosses;

    public StageField(int stage, Call call)
        : this(Tov_Data.MapOfStage(stage), call)
    {
    }

    /// <param name="map">The name of a map's table, such as a dungeon's.</param>
    public StageField(string map, Call call)
    {
        List<MapUnitPointData.Param> units = call.Table<MapUnitPointData>("mapdata", map).param;
        heroes = units.Count(static unit => unit is { unitId: > 0, unitType: HeroType });
        bosses = units.Count(static unit => unit is { unitId: > 0, boss: > 0 });
    }

    public int Gold(int reported) => Limit("gold", reported, MostGold);

    /// <summary>The reported things that can have been dropped: flasks, stones and scraps, and no more than there were.</summary>
    public IEnumerable<(Tov_Property Item, int Count)> Items(IEnumerable<Tov_NetStageEnd.ItemData> reported)
    {
        // Each hero and each ware drops one thing. A hero who comes back to life drops another, but most drops are coins and food, which aren't counted here.
        int left = heroes + Tov_Ware.MostOnMap;
        foreach (Tov_NetStageEnd.ItemData item in reported)
        {
            bool canDrop = (Tov_Property)item.type is (>= Tov_Property.Upgrade_1 and <= Tov_Property.Promotion_5)
                or (>= Tov_Property.Equip_Material_0 and <= Tov_Property.Equip_Material_4);
            int count = Limit($"item {item.type}", item.cnt, canDrop ? left : 0);
            left -= count;
            if (count > 0)
            {
                yield return ((Tov_Property)item.type, count);
            }
        }
    }

    /// <summary>
    /// The number of beaten heroes, which can't be higher than that on the map. The client also counts the player's own fallen heroes, so a higher
    /// number is no sign of cheating, and isn't logged.
    /// </summary>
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
