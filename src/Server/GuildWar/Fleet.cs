namespace Hollin.TovRPG.Server;

/// <summary>One side of a war.</summary>
internal sealed class Fleet
{
    // The guild as it was when the two were matched.
    public int key, flag, mark, level;
    public string name = "";

    public List<Ship> ships = [];

    /// <summary>The cards that help all ships of the fleet.</summary>
    public List<int> cards = [];

    public int score;

    /// <summary>The number of ships that the fleet has sunk.</summary>
    public int kills;

    public static Fleet Of(Guild guild, Call call) =>
        new() { key = guild.key, name = guild.name, flag = guild.flag, mark = guild.mark, level = guild.Level(call) };

    public Ship? Find(int player) => ships.Find(ship => ship.key == player);
}
