namespace Stagecraft;

/// <summary>What a track moves. The first five place an object; see <see cref="Joint"/>.</summary>
internal enum Property
{
    X,
    Y,
    Turn,
    ScaleX,
    ScaleY,

    /// <summary>The turn about the upright axis, of which 180 degrees mirror the object.</summary>
    Flip,
    Red,
    Green,
    Blue,
    Alpha,

    /// <summary>Whether the object is active. It is while the value is above a half.</summary>
    Active,
    Order,

    /// <summary>"Component.field" of the object.</summary>
    Field,
}

/// <summary>One value that clips move.</summary>
/// <param name="PathIndex">The object, whose path has this index in <see cref="AnimationGraph.Paths"/>.</param>
/// <param name="Property">What changes there.</param>
/// <param name="Field">"Component.field" where that is a field, else null.</param>
internal readonly record struct Channel(int PathIndex, Property Property, string? Field);
