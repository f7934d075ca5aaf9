using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Gives a unit of the enemy's side its own pictures. Such a unit is mirrored, so in its pictures the light comes from the other side. The
/// pictures of soldiers also have the enemy's colours.
/// </summary>
public sealed class EnemyLook : Component
{
    [Field]
    public List<SpriteView> Views { get; set; } = [];

    /// <summary>The enemy's sprites, one for each sprite of the unit.</summary>
    [Field]
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>Changes the pictures. It does so at the start, because a unit gets its side only after it was copied from its template.</summary>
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
