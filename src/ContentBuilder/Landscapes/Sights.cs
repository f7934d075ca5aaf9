namespace ContentBuilder.Landscapes;

/// <summary>What a land's story left along the way. At the way's end stands the tear that the stage mends, or the home of the chapter's boss.</summary>
internal sealed class Sights(Theme theme, int stage)
{
    /// <summary>They stand at the far edge of the ground.</summary>
    public const string Depth = "near";

    /// <summary>The last stage of a chapter, counted from 1.</summary>
    public const int LastStage = 8;

    private const string Tear = "tale/tear";

    /// <summary>World units from the middle of the lane's first view: between the waves, and where the boss lands.</summary>
    private static readonly double[] Places = [10.5, 24, 37];
    private const double End = 51;

    public IEnumerable<Placed> Place(double foot)
    {
        if (theme.Sights is not { } sights)
        {
            yield break;
        }

        var dice = new Dice((theme.Seed * 17) + (uint)stage);
        foreach ((int i, double x) in Places.Index())
        {
            yield return At(sights[(stage + i) % sights.Length], x + dice.Between(-1.5, 1.5), foot);
        }

        yield return At(stage == LastStage ? theme.Home ?? Tear : Tear, End, foot);
    }

    private static Placed At(string piece, double x, double foot) => new(new SpriteKey(piece, Depth), x, foot);
}
