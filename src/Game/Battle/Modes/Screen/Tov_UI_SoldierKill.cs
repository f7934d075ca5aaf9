using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The mark at the place where a hero's critical hit has killed a soldier at once.</summary>
public sealed class Tov_UI_SoldierKill : Component
{
    /// <summary>The game seconds for which the mark shows.</summary>
    private const float Life = 1;

    /// <summary>The point over the soldier's head.</summary>
    [State]
    public Node? target;

    /// <summary>Shows the mark for a moment. It keeps its place on the screen, even if the camera moves on.</summary>
    public void SetSoldierKill()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position);
        }

        After(Life, Node.Destroy);
    }
}
