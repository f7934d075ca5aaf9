using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The hazard of a land, in spite of the name: an apple that falls, a fish that jumps, a plank that snaps. It hurts the first of the player's units that it
/// touches.
/// </summary>
public sealed class Tov_MapLightning : Component
{
    /// <summary>The passive skill whose name, "Thunder Sheet", shows over a hero who was struck. All hazards share it.</summary>
    private const int PassiveName = 2012;

    /// <summary>The damage, as a part of the unit's full health.</summary>
    public float damage;

    /// <summary>Whether the hazard has struck a unit. That counts even if nothing can hurt the unit just then, as while a hero casts.</summary>
    [State]
    public bool bHit;

    /// <summary>Ends the damage. The clip calls it when the hazard has struck.</summary>
    public void HitEnd()
    {
        if (Get<Collider>() is { } collider)
        {
            collider.IsOn = false;
        }
    }

    /// <summary>Removes the hazard. The clip calls it at its end.</summary>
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
