namespace Bench.Promises;

/// <summary>Something that the player is told, and a fight that shows whether it is true.</summary>
/// <param name="Row">The table's row that promises it, such as "hero 4015".</param>
/// <param name="Text">What the player is told.</param>
/// <param name="Fault">Fights, and tells what happens instead. It is null if the promise is kept.</param>
internal sealed record Promise(string Row, string Text, Func<string?> Fault);
