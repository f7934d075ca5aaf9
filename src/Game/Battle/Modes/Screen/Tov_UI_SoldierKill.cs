using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Marks the place where a soldier fell at one blow.</summary>
public sealed class Tov_UI_SoldierKill : Component
{
    [State]
    public Node? target;

    public void SetSoldierKill()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position);
        }

        After(1, Node.Destroy);
    }
}
