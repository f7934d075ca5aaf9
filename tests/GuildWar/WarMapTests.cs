using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.GuildWar;

/// <summary>The geometry of the sea, and the rules of the cards.</summary>
public sealed class WarMapTests
{
    /// <summary>The route has ten cells, for each of which the ship takes ten seconds.</summary>
    [Theory]
    [InlineData(-5, 0)]
    [InlineData(5, 0)]
    [InlineData(35, 3)]
    [InlineData(100, 10)]
    [InlineData(400, 10)]
    public void A_sailing_ship_is_drawn_where_the_time_has_taken_it(int seconds, int column)
    {
        var start = new DateTime(2027, 1, 4, 14, 0, 0);
        var member = new Tov_GuildWarUser
        {
            state = Tov_GuildWarUser.WarState.move,
            route = [.. Enumerable.Range(1, 10).Select(static x => new Vector2(x, 0))],
            actionStartTime = start,
            actionEndTime = start.AddSeconds(100),
        };

        Assert.Equal(new Vector2(column, 0), member.CellAt(start.AddSeconds(seconds)));
    }

    /// <summary>
    /// The cards come in threes: 1 to 3 help everybody, 4 to 6 the first element, 7 to 9 the second, and so on to 15. Cards 16 to 18 help nobody in a
    /// battle. From 19 on the same begins anew with the cards for the whole guild. Only the last card of the first element, 6 or 24, helps the second one
    /// instead.
    /// </summary>
    [Theory]
    [InlineData(Tov_Nation.CHU, "1 2 3 4 5 19 20 21 22 23")]
    [InlineData(Tov_Nation.WEI, "1 2 3 6 7 8 9 19 20 21 24 25 26 27")]
    [InlineData(Tov_Nation.OTHER, "1 2 3 13 14 15 19 20 21 31 32 33")]
    public void Cards_help_everybody_or_one_element(Tov_Nation nation, string cards) =>
        Assert.Equal(cards, string.Join(' ', Enumerable.Range(1, 33).Where(id => WarBonus.Helps(id, nation))));

    [Fact]
    public async Task A_route_is_drawn_in_pieces_that_bend_the_right_way()
    {
        await using GameRun game = WarRun.AtSea();
        Tov_WarMap map = game.Map();
        Tov_MovingLine line = map.moveLineList[0];

        // The picture of a piece, its angle, and "x" or "y" if it is mirrored.
        string Shape(Tov_MapRoute piece)
        {
            line.SetLine(piece);
            string mirrored = (line.renderer.FlipX ? " x" : "") + (line.renderer.FlipY ? " y" : "");
            return $"{line.renderer.Sprite!.Name} {line.Node.LocalRotation.Z}{mirrored}";
        }

        Vector2[] path = [new(6, 5), new(6, 6), new(6, 7)];
        Assert.Equal(
            ["route-start 0", "route-bend 0 y", "route-straight -90", "route-end -90"],
            map.GetRoute(path, map.cellManager.Cell(5, 5), index: 0).Select(Shape));
        Assert.Equal(["route-start -90", "route-end -90"], map.GetRoute(path, map.cellManager.Cell(6, 6), index: 2).Select(Shape));
    }

    [Fact]
    public async Task The_pointer_finds_its_cell_after_panning_and_zooming()
    {
        // The sea reaches 20 units to each side.
        await using GameRun game = WarRun.AtSea();
        Tov_WarMap map = game.Map();
        Assert.Same(map.cellManager.cells[^1], map.cellManager.CellAt(new Vector2(19.9f, -19.9f)));
        Assert.Null(map.cellManager.CellAt(new Vector2(-20.1f, 0)));

        // A drag that begins on the ship pans, in any direction, and selects nothing.
        Vector2 before = NodeFinder.PointOf(map.ship.Node);
        game.Play("drag myShip -120 -60");
        Assert.InRange(NodeFinder.PointOf(map.ship.Node).X - before.X, -125, -115);
        Assert.False(map.mapUI.IsActionButton);
        game.Stage.Input.Wheel(-30);
        game.Play("""
            sleep 0.1
            tap myShip
            wait move
            """);
        const float Farthest = 8;
        Assert.Equal(Farthest, map.mapCamera.zoom);
    }
}
