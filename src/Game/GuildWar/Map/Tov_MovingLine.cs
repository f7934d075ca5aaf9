using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A cell of a route, with the sides on which the cells before and after it lie.</summary>
public sealed record Tov_MapRoute(Tov_MapCell cell, MapSide preState, MapSide nextState, bool start, bool end);

/// <summary>The piece of a route's line that lies on one cell.</summary>
public sealed class Tov_MovingLine : Component
{
    public SpriteView renderer;

    /// <summary>The four pieces of a route. Unless they are turned, they lead from left to right, and the bend from the left upwards.</summary>
    public Sprite startStub, endStub, straight, bend;

    /// <summary>The cell of the route that shows. Nothing reads it at present.</summary>
    [State]
    public Tov_MapRoute? route;

    public void SetLine(Tov_MapRoute route)
    {
        this.route = route;
        (renderer.Sprite, renderer.FlipX, renderer.FlipY, float turn) = route switch
        {
            { start: true } => Along(startStub, route.nextState),
            { end: true } => Along(endStub, Opposite(route.preState)),
            _ when route.nextState == Opposite(route.preState) => Along(straight, route.nextState),

            // The bend joins the left and the upper side, so it is mirrored for the other two.
            _ => (bend, Touches(MapSide.Right), Touches(MapSide.Down), 0),
        };
        Node.LocalPosition = route.cell.Position;
        Node.LocalRotation = new Vector3(0, 0, turn);

        bool Touches(MapSide side) => route.preState == side || route.nextState == side;
    }

    private static (Sprite Piece, bool FlipX, bool FlipY, float Turn) Along(Sprite piece, MapSide heading) =>
        (piece, heading == MapSide.Left, false, heading switch { MapSide.Up => 90, MapSide.Down => -90, _ => 0 });

    private static MapSide Opposite(MapSide side) => side switch
    {
        MapSide.Left => MapSide.Right,
        MapSide.Right => MapSide.Left,
        MapSide.Up => MapSide.Down,
        _ => MapSide.Up,
    };
}
