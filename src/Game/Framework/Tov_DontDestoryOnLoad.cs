using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets its object survive scene changes. Reserved: no template has one.</summary>
public sealed class Tov_DontDestoryOnLoad : Component
{
    protected override void OnCreated() => Node.Root.SurvivesScenes = true;
}
