namespace ContentBuilder.Puppets.Kit;

/// <summary>A joint of the skeleton.</summary>
/// <param name="Kind">The kind of piece that hangs here, such as "hat"; null if none does.</param>
/// <param name="LagTime">Seconds by which a loose piece, such as a cape, comes later than what it hangs on; 0 for all others.</param>
/// <param name="LagAmount">How strongly a loose piece swings; 0 for all others.</param>
public sealed record Joint(string Name, Joint? Parent, Seat Seat, string? Kind, float LagTime, float LagAmount)
{
    /// <summary>The way from the root down to this joint.</summary>
    public IEnumerable<Joint> Chain => Parent == null ? [this] : Parent.Chain.Append(this);
}

/// <summary>Where a joint sits on its parent, in puppet units, whose y goes down.</summary>
/// <param name="Angle">Degrees clockwise by which it is turned.</param>
/// <param name="Size">Factor on the size of what hangs on it.</param>
public readonly record struct Seat(float X, float Y, float Angle = 0, float Size = 1);
