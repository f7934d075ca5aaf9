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

    /// <summary>The cell of the route that shows. Reserved: nothing reads it.</summary>
    [State]
    public Tov_MapRoute? route;

    public void SetLine(Tov_MapRoute route)
    {
        this.route = route;
        Node.LocalPosition = route.cell.Position;
        MapSide heading = Opposite(route.preState);
        if (route.start)
        {
            ShowAlong(startStub, route.nextState);
        }
        else if (route.end)
        {
            ShowAlong(endStub, heading);
        }
        else if (route.nextState == heading)
        {
            ShowAlong(straight, route.nextState);
        }
        else
        {
            ShowBend(route);
        }
    }

    /// <summary>Shows a piece that leads in a direction.</summary>
    private void ShowAlong(Sprite piece, MapSide direction)
    {
        renderer.Sprite = piece;
        renderer.FlipX = direction == MapSide.Left;
        renderer.FlipY = false;
        Node.LocalRotation = new Vector3(0, 0, direction switch { MapSide.Up => 90, MapSide.Down => -90, _ => 0 });
    }

    /// <summary>Shows the bend. It joins the left and the upper side, so it is mirrored for the other two.</summary>
    private void ShowBend(Tov_MapRoute route)
    {
        renderer.Sprite = bend;
        renderer.FlipX = Touches(MapSide.Right);
        renderer.FlipY = Touches(MapSide.Down);
        Node.LocalRotation = Vector3.Zero;

        bool Touches(MapSide side) => route.preState == side || route.nextState == side;
    }

    private static MapSide Opposite(MapSide side) => side switch
    {
        MapSide.Left => MapSide.Right,
        MapSide.Right => MapSide.Left,
        MapSide.Up => MapSide.Down,
        _ => MapSide.Up,
    };
}
