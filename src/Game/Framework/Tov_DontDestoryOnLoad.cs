using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Its object survives scene changes.</summary>
public sealed class Tov_DontDestoryOnLoad : Component
{
    protected override void OnCreated() => Node.Root.SurvivesScenes = true;
}
