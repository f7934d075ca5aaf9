using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Runs when a skill's shot has hit, and gets the unit.</summary>
public delegate void SkillShotEvent(Node target);

/// <summary>The base of everything that is shot.</summary>
public class Tov_Projectile : Component
{
    /// <summary>The effect at the place of a hit. Only <see cref="Tov_Whirl"/> would show it. Reserved: no template names one.</summary>
    public Node? hitEffect;

    /// <summary>The object with the sprite. If it is empty, the first sprite below is taken.</summary>
    public Node? renderObject;

    /// <summary>
    /// Whether a <see cref="Tov_Arrow"/> flies off by itself in its first frame. Otherwise somebody calls <see cref="Shot"/>. Bullets and whirls always fly off
    /// by themselves.
    /// </summary>
    public bool startShot;

    /// <summary>The object of the shooter or of the skill. Reserved: the game doesn't read it.</summary>
    [State]
    public Node? host;

    [State]
    public Node? target;

    /// <summary>The tag of the bodies that a bullet or a whirl hits. Arrows go by the side of their shooter instead.</summary>
    [State]
    public string targetTag = "";

    /// <summary>
    /// What a hit does. After <see cref="Aim"/> it is the shooter's own record of its attack, so the shot hits with what stands there at the moment of the hit.
    /// A shot with a <see cref="skillShot"/> has a record of its own, or none.
    /// </summary>
    [State]
    public Tov_DamageInfo? damageInfo;

    /// <summary>Reserved: nothing uses it.</summary>
    public float dmg => damageInfo?.damage ?? 0;

    [State]
    public Body? body;

    /// <summary>Whether the projectile is flying.</summary>
    [State]
    public bool bShot;

    /// <summary>Runs at a hit. If it is set, the hit does no damage.</summary>
    [State]
    public SkillShotEvent? skillShot;

    protected SpriteView? Sprite { get; private set; }

    /// <summary>Whether the player sees it. In a menu, where a skill is only shown, it always counts as seen.</summary>
    protected bool IsSeen => Sprite == null || Preview != null || Tov_UnitManager.Instance.View.Shows(Sprite);

    /// <summary>The skill that has shot it, if that is shown in a menu. In a battle it is null.</summary>
    private Tov_ActiveSkill? Preview => Tov_ActiveSkill.PreviewOf(Node);

    /// <summary>The direction of the flight: 1 is right, for shots at the enemy, and -1 left, for those at the player.</summary>
    protected float Direction => targetTag.StartsWith("Enemy", StringComparison.Ordinal) ? 1 : -1;

    /// <summary>Takes over the shooter's attack and its target.</summary>
    public void Aim(Tov_Soldier shooter)
    {
        host = shooter.Node;
        target = shooter.targetObject;
        targetTag = shooter.targetLayer;
        damageInfo = shooter.attackDamageInfo;
        skillShot = null;
    }

    /// <summary>Lets it fly.</summary>
    public virtual void Shot() => bShot = true;

    public virtual void DestroyObject() => Node.Destroy();

    protected override void OnCreated()
    {
        body = Get<Body>();
        Sprite = renderObject?.Get<SpriteView>() ?? Node.GetBelow<SpriteView>(inactiveToo: true);
    }

    /// <summary>Removes the shot when it is out of view.</summary>
    protected override void OnUpdate()
    {
        if (!IsSeen)
        {
            DestroyObject();
        }
    }

    /// <summary>
    /// Hits a unit. A critical hit changes only a copy of the shooter's record, because the record itself also counts for the arrows that are still in the air.
    /// </summary>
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
            // Unlike a blow, a shot never lets the hero's second passive skill act.
            hero.CheckPassiveSkill(Tov_PassiveCheckType.Strike);
            hero.CheckTreasurePassive(Tov_PassiveCheckType.Strike);
        }
    }

    /// <summary>
    /// The unit to whose body a collider belongs, or null if its group isn't in play yet. Shots fly through such groups, since a hit would set them
    /// going.
    /// </summary>
    protected static Tov_Soldier? UnitOf(Collider body) => body.Node.Parent?.Get<Tov_Soldier>() is { isActive: true } unit ? unit : null;

    /// <summary>Whether the shot has left the ground around the camera at one of its ends.</summary>
    protected bool IsOutside()
    {
        const float Margin = 2;
        Box ground = Preview?.skillBouns ?? Tov_SceneController.Instance.GetGroundBouns();
        float x = Node.Position.X;
        return x < ground.Min.X - Margin || x > ground.Max.X + Margin;
    }
}
