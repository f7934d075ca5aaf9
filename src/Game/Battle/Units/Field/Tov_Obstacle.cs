using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Stands in the way.</summary>
public sealed class Tov_Obstacle : Component
{
    public bool breakable;
    public float hp;

    public void GetDamage(float dmg) => hp -= breakable ? dmg : 0;
}
