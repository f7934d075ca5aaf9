using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Base of formations that place both sides.</summary>
public class Tov_Formation : Component, IFormation
{
    public Tov_SceneGameType gameType;
    public Tov_FomationPoint[] points = [];
    public bool checkBound;

    public virtual void SetUnit(Node playerRoot, Node enemyRoot)
    {
    }
}
