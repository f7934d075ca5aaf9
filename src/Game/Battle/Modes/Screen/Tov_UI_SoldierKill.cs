using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Marks the place where a soldier fell at one blow.</summary>
public sealed class Tov_UI_SoldierKill : Component
{
    /// <summary>Game seconds for which the mark shows.</summary>
    private const float Life = 1;

    [State]
    public Node? target;

    public void SetSoldierKill()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position);
        }

        After(Life, Node.Destroy);
    }
}
