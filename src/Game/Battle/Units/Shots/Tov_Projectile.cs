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

    /// <summary>The shooter's own record: what the shooter does meanwhile counts.</summary>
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

    protected SpriteView? Sprite { get; private set; }

    protected bool IsSeen => Sprite == null || Preview != null || Tov_UnitManager.Instance.View.Shows(Sprite);

    /// <summary>The skill that shot it, if that is on show in a menu, where there is no battle to ask.</summary>
    private Tov_ActiveSkill? Preview => Tov_ActiveSkill.PreviewOf(Node);

    /// <summary>1 to the right for shots at the enemy's side, -1 to the left for those at the player's.</summary>
    protected float Direction => targetTag.StartsWith("Enemy", StringComparison.Ordinal) ? 1 : -1;

    /// <summary>Takes over what a unit shoots with and at.</summary>
    public void Aim(Tov_Soldier shooter)
    {
        host = shooter.Node;
        target = shooter.targetObject;
        targetTag = shooter.targetLayer;
        dmg = shooter.status.attack;
        damageInfo = shooter.attackDamageInfo;
        skillShot = null;
    }

    public virtual void Shot() => bShot = true;

    public virtual void DestroyObject() => Node.Destroy();

    protected override void OnCreated()
    {
        body = Get<Body>();
        Sprite = renderObject?.Get<SpriteView>() ?? Node.GetBelow<SpriteView>(inactiveToo: true);
    }

    /// <summary>Takes the shot away when it is out of sight.</summary>
    protected override void OnUpdate()
    {
        if (!IsSeen)
        {
            DestroyObject();
        }
    }

    /// <summary>Deals the shooter's hit, on a copy: an arrow in the air must not hit harder because another one was critical.</summary>
    protected void Strike(Tov_Soldier victim)
    {
        if (damageInfo == null)
        {
            return;
        }

        Tov_DamageInfo hit = damageInfo.Clone();
        Tov_Soldier? shooter = hit.soldier.Exists() ? hit.soldier : null;
        if (!hit.skillDamage && shooter != null && hit.SetCritical(shooter.status.criticalHit, shooter.status.criticalChance))
        {
            hit.hitType = Tov_HitType.Critical;
        }

        victim.GetDamage(hit, force: false);
        if (!hit.skillDamage && shooter is Tov_Soldier_Hero hero)
        {
            hero.CheckPassiveSkill(Tov_PassiveCheckType.Strike);
            hero.CheckTreasurePassive(Tov_PassiveCheckType.Strike);
        }
    }

    /// <summary>The unit to whose body a collider belongs. Shots pass through groups that aren't in play yet, which a hit would set going.</summary>
    protected static Tov_Soldier? UnitOf(Collider body) => body.Node.Parent?.Get<Tov_Soldier>() is { isActive: true } unit ? unit : null;

    /// <summary>Whether the shot has left the field at one of its ends.</summary>
    protected bool IsOutside()
    {
        const float Margin = 2;
        Box ground = Preview?.skillBouns ?? Tov_SceneController.Instance.GetGroundBouns();
        float x = Node.Position.X;
        return x < ground.Min.X - Margin || x > ground.Max.X + Margin;
    }
}
