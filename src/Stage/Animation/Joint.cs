using System.Numerics;

namespace Stagecraft;

/// <summary>An object whose place, turn or scale clips move.</summary>
internal sealed class Joint
{
    private readonly Node node;
    private readonly MovedValue x, y, turn, scaleX, scaleY;

    public Joint(Node node)
    {
        this.node = node;
        Vector2 position = node.Place?.Position ?? node.LocalPosition;
        x = new MovedValue(position.X);
        y = new MovedValue(position.Y);
        turn = new MovedValue(node.LocalRotation.Z, isTurn: true);
        scaleX = new MovedValue(node.LocalScale.X);
        scaleY = new MovedValue(node.LocalScale.Y);
    }

    /// <summary>Whether a property is one of those that place an object.</summary>
    public static bool Has(Property property) => property is Property.X or Property.Y or Property.Turn or Property.ScaleX or Property.ScaleY;

    public MovedValue Of(Property property) => property switch
    {
        Property.X => x,
        Property.Y => y,
        Property.Turn => turn,
        Property.ScaleX => scaleX,
        Property.ScaleY => scaleY,
        _ => throw new ArgumentException($"{property} places no object."),
    };

    /// <summary>Puts the object where its values say.</summary>
    /// <param name="oldShare">How much of the old clip still shows, from 0 to 1.</param>
    public void Pose(float oldShare)
    {
        if (node.Place is { } place)
        {
            place.Position = new Vector2(x.ShownOr(place.Position.X, oldShare), y.ShownOr(place.Position.Y, oldShare));

            // The turn and the scale of a widget belong to the clips: what none of them changes goes back to its value at rest.
            node.LocalRotation = node.LocalRotation with { Z = turn.Shown(oldShare) };
            node.LocalScale = new Vector2(scaleX.Shown(oldShare), scaleY.Shown(oldShare));
            return;
        }

        // In the world, what no clip moves may be moved by code meanwhile.
        Vector2 now = node.LocalPosition;
        node.Pose(
            new Vector2(x.ShownOr(now.X, oldShare), y.ShownOr(now.Y, oldShare)),
            turn.ShownOr(node.LocalRotation.Z, oldShare),
            new Vector2(scaleX.ShownOr(node.LocalScale.X, oldShare), scaleY.ShownOr(node.LocalScale.Y, oldShare)));
    }
}
