using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A bolt that strikes the first of the player's units that it meets.</summary>
public sealed class Tov_MapLightning : Component
{
    /// <summary>The passive skill whose name shows over the unit.</summary>
    private const int PassiveName = 2012;

    /// <summary>Part of the unit's full health.</summary>
    public float damage;

    [State]
    public bool bHit;

    /// <summary>Called by the clip when its flash is over: from now on the bolt strikes nobody.</summary>
    public void HitEnd()
    {
        if (Get<Collider>() is { } bolt)
        {
            bolt.IsOn = false;
        }
    }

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
