namespace Hollin.TovRPG;

/// <summary>What kept a download from coming to its end.</summary>
public enum PatchProblem
{
    None,

    /// <summary>The content server can't be reached, or doesn't have what it should.</summary>
    Connection,

    /// <summary>The file can't be written to the player's disk.</summary>
    Storage,

    /// <summary>The file has come, but is damaged.</summary>
    Damage,
}
