namespace ContentBuilder.Landscapes;

/// <summary>
/// Places the things of a land's story along the way, such as a mill or a ferry. In the story the paper land is torn, and each stage mends one tear, which
/// stands at the way's end. In a chapter's last stage the home of its boss stands there instead.
/// </summary>
internal sealed class Sights(Theme theme, int stage)
{
    /// <summary>The depth at which sights stand, which is the far edge of the ground.</summary>
    public const string Depth = "near";

    /// <summary>The last stage of a chapter, counted from 1.</summary>
    public const int LastStage = Hollin.TovRPG.Tov_Data.StagesInChapter;

    /// <summary>The piece that shows a tear.</summary>
    private const string Tear = "tale/tear";

    /// <summary>About where the boss lands, in world units from the middle of the battle's first view, where the map has its x 0.</summary>
    private const double End = 51;

    /// <summary>Places between the squad and the waves, measured in the same way. <see cref="Maps.StageMap.XOfWave"/> has those of the waves.</summary>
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
            // Each stage begins with another one of them.
            string sight = sights[(stage + i) % sights.Length];
            yield return At(sight, x + dice.Between(-1.5, 1.5), foot);
        }

        bool endsAtBoss = stage == LastStage && theme.Home != null;
        yield return At(endsAtBoss ? theme.Home! : Tear, End, foot);
    }

    private static Placed At(string piece, double x, double foot) => new(new SpriteKey(piece, Depth), x, foot);
}
