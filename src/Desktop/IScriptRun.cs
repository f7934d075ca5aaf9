namespace Hollin.TovRPG.Desktop;

/// <summary>A tour or the gallery, which plays by itself in the window.</summary>
internal interface IScriptRun
{
    /// <summary>Whether no fault was found. It is only certain when the script is over.</summary>
    bool HasPassed { get; }

    /// <summary>Goes on with the script. It must be called after every frame, and returns false when the script is over.</summary>
    bool Advance();
}
