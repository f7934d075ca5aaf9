using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A flash of lightning. It strikes the first of the player's units that it touches.</summary>
public sealed class Tov_MapLightning : Component
{
    /// <summary>The passive skill whose name shows over the unit.</summary>
    private const int PassiveName = 2012;

    /// <summary>The damage, as a part of the unit's full health.</summary>
    public float damage;

    /// <summary>Whether the flash has struck a unit.</summary>
    [State]
    public bool bHit;

    /// <summary>Ends the damage. The clip calls it when its flash is over.</summary>
    public void HitEnd()
    {
        if (Get<Collider>() is { } bolt)
        {
            bolt.IsOn = false;
        }
    }

    /// <summary>Removes the flash. The clip calls it at its end.</summary>
    public void LightningEnd() => Node.Destroy();

    protected override void OnTouchEnter(Collider other)
    {
        if (!bHit && other.Node.Layer == (int)Tov_SideLayer.Player && other.Get<Tov_Soldier>() is { isDead: false } soldier)
        {
            bHit = true;
            soldier.GetDamage(soldier.MaxHp() * damage);
            soldier.conditionManager.PassiveNameObject(PassiveName);
        }
    }
}
