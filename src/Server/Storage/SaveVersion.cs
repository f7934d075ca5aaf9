namespace Hollin.TovRPG.Server;

/// <summary>
/// The version of the save. An older program would drop whatever it doesn't know, so it refuses the save of a newer one. That is why every change of the
/// stored records raises the version: a test compares them with the last line here, and names the line to add.
/// </summary>
internal static class SaveVersion
{
    /// <summary>A fingerprint of the stored records for each version. Lines are only ever added, since each of them is a version that somebody may have.</summary>
    private static readonly string[] Records =
    [
        "before the fingerprints",
        "6ec2d32681bb1a01",
        "f5a9af49e6748902",
        "6f400465dd27468b",
        "6de00a524bdd7859",
        "6f400465dd27468b",
        "71bc79dada00a658",
        "63120bf534ac47d8",
    ];

    public static int Current => Records.Length;

    public static string Fingerprint => Records[^1];
}
