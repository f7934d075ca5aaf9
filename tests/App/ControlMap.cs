namespace Tests.App;

/// <summary>What a random player has learned about the game: which controls exist, which were pressed, and which appeared after which press.</summary>
internal sealed class ControlMap
{
    private readonly Dictionary<string, int> presses = [];
    private readonly Dictionary<string, HashSet<string>> revealed = [];
    private HashSet<string> shown = [];
    private string? lastPressed;

    public int PressesOf(string control) => presses.GetValueOrDefault(control);

    /// <summary>Notes the controls that can be pressed now. The last press gets the credit for those that are new on the screen.</summary>
    public void See(IEnumerable<string> controls)
    {
        HashSet<string> now = [.. controls];
        if (lastPressed != null)
        {
            revealed[lastPressed].UnionWith(now.Except(shown));
        }

        shown = now;
    }

    public void Press(string control)
    {
        presses[control] = PressesOf(control) + 1;
        revealed.TryAdd(control, []);
        lastPressed = control;
    }

    /// <summary>The screen is changed by something that is no control, such as the back key.</summary>
    public void Leave() => lastPressed = null;

    /// <summary>How many presses lie between a control and the nearest one that was never pressed: 0 for such a control itself, null if none is known.</summary>
    public int? StepsToUntried(string control)
    {
        HashSet<string> visited = [control];
        string[] ring = [control];
        for (int steps = 0; ring.Length > 0; steps++)
        {
            if (Array.Exists(ring, name => PressesOf(name) == 0))
            {
                return steps;
            }

            ring = [.. ring.SelectMany(name => revealed[name]).Where(visited.Add)];
        }

        return null;
    }
}
