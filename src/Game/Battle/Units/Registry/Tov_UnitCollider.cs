using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Makes the collider at a unit's feet small. The hazard of a land (<see cref="Tov_MapLightning"/>) strikes a unit only there, while shots hit the larger
/// collider of its body.
/// </summary>
public sealed class Tov_UnitCollider : Component
{
    /// <summary>The part of the full radius that is left.</summary>
    private const float Shrunk = 0.1f;

    [State]
    public CircleCollider? circleCollider;

    /// <summary>The full radius.</summary>
    [State]
    public float radius;

    protected override void OnStarted()
    {
        circleCollider = Get<CircleCollider>();
        if (circleCollider != null)
        {
            radius = circleCollider.Radius;
            circleCollider.Radius = radius * Shrunk;
        }

        // Beside a capsule the small circle would make no difference. Reserved: no template has one.
        if (Get<CapsuleCollider>() is { } capsule)
        {
            capsule.IsOn = false;
        }
    }

    // The rest is reserved: the game doesn't use it.

    /// <summary>Does nothing. A collider as small as this one can stay on after the battle.</summary>
    public void ColliderOff()
    {
    }

    /// <summary>The seconds in which <see cref="Expansion"/> brings the full size back.</summary>
    private const float ExpansionTime = 2;

    [State]
    public Routine? routine;

    [State]
    public bool bColliderOn;

    public void ColliderEnable(bool enable)
    {
        circleCollider?.IsOn = enable;
    }

    /// <summary>Brings the full size slowly back.</summary>
    public IEnumerator<Wait> Expansion()
    {
        if (circleCollider == null)
        {
            yield break;
        }

        float began = Stage.Clock.Time;
        float small = circleCollider.Radius;
        for (float passed = 0; passed < ExpansionTime; passed = Stage.Clock.Time - began)
        {
            circleCollider.Radius = small + ((radius - small) * passed / ExpansionTime);
            yield return Wait.Frame;
        }

        circleCollider.Radius = radius;
    }
}
