using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Gives a unit of the enemy's side its own pictures. It is shown mirrored, so its light must come from the other side to fit, and
/// soldiers wear the enemy's colours.
/// </summary>
public sealed class EnemyLook : Component
{
    [Field]
    public List<SpriteView> Views { get; set; } = [];

    /// <summary>One for each of the views.</summary>
    [Field]
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>Waits for the start, because a unit learns its side only after it was copied from its template.</summary>
    protected override void OnStarted()
    {
        if (Node.Parent?.Layer == (int)Tov_SideLayer.Enemy)
        {
            for (int i = 0; i < Views.Count; i++)
            {
                Views[i].Sprite = Sprites[i];
            }
        }
    }
}
