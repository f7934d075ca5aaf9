namespace ContentBuilder.Landscapes;

/// <summary>
/// Places the things of a land's story along the way. At the way's end stands the tear that the stage mends or, in a chapter's last stage, the home of its
/// boss.
/// </summary>
internal sealed class Sights(Theme theme, int stage)
{
    /// <summary>The depth at which sights stand, which is the far edge of the ground.</summary>
    public const string Depth = "near";

    /// <summary>The last stage of a chapter, counted from 1.</summary>
    public const int LastStage = 8;

    private const string Tear = "tale/tear";

    /// <summary>Where the boss lands, in world units from the middle of the battle's first view.</summary>
    private const double End = 51;

    /// <summary>Places between the waves, measured in the same way.</summary>
    private static readonly double[] Places = [10.5, 24, 37];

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
