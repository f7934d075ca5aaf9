using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Takes the unit that a skill's shot struck.</summary>
public delegate void SkillShotEvent(Node target);

/// <summary>Something shot.</summary>
public class Tov_Projectile : Component
{
    /// <summary>Shown where a whirl strikes.</summary>
    public Node? hitEffect;

    /// <summary>The object with the sprite.</summary>
    public Node? renderObject;

    /// <summary>Shoots itself when it starts.</summary>
    public bool startShot;

    /// <summary>The shooter, or the skill.</summary>
    [State]
    public Node? host;

    [State]
    public Node? target;

    /// <summary>Tag of the bodies that it hits.</summary>
    [State]
    public string targetTag = "";

    [State]
    public float dmg;

    /// <summary>The shooter's own record, not a copy.</summary>
    [State]
    public Tov_DamageInfo? damageInfo;

    [State]
    public Body? body;

    /// <summary>In flight.</summary>
    [State]
    public bool bShot;

    /// <summary>When set, a hit is told instead of dealing damage.</summary>
    [State]
    public SkillShotEvent? skillShot;

    public virtual void Shot() => bShot = true;

    public virtual void DestroyObject() => Node.Destroy();
}
