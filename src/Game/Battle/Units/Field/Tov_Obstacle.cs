using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that stands in the way of units. Reserved: no map has one.</summary>
public sealed class Tov_Obstacle : Component
{
    public bool breakable;
    public float hp;

    public void GetDamage(float dmg) => hp -= breakable ? dmg : 0;
}
