using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A box or a jar, which drops something when it is broken.</summary>
public sealed class Tov_Ware : Component
{
    /// <summary>The health that the player's touch takes in each frame for which it is held.</summary>
    public const float TouchDamage = 10;

    /// <summary>The most wares on a stage's map. The server credits no drops of more.</summary>
    public const int MostOnMap = 3;

    /// <summary>The seconds for which a hit shows.</summary>
    private const float HitTime = 0.2f;

    /// <summary>The seconds for which the pieces lie there.</summary>
    private const float BreakTime = 2;

    // Each ware with one of these ids, or one between them, has a sheet of its own in the drop table, from the first sheet on.
    private const int FirstWithSheet = 101;
    private const int LastWithSheet = 104;

    /// <summary>The weights of the kinds of drops, in the template's order.</summary>
    public Tov_WareItemDictionary wareItems = [];

    public float health;

    /// <summary>Whether units may attack the ware. Reserved: only <see cref="Tov_Soldier.CheckObject"/> asks. The player's touch can break any ware.</summary>
    public bool breakable;

    [SoundNumber]
    public int sndHit;

    [SoundNumber]
    public int sndBreak;

    /// <summary>Runs in place of the drop, if it is set.</summary>
    [State]
    public Action<Node>? actionItemDrop;

    /// <summary>Runs in place of the removal, if it is set.</summary>
    [State]
    public Action<Node>? actionBreak;

    [State]
    public Animator? anim;

    /// <summary>Whether the ware is broken.</summary>
    [State]
    public bool isDead;

    /// <summary>Whether the ware is showing a hit.</summary>
    [State]
    public bool isHit;

    /// <summary>Takes the weights from the drop table, if the ware has any there. Otherwise it keeps those of its template.</summary>
    /// <param name="id">The ware's template.</param>
    /// <param name="chapter">The chapter, counted from 0.</param>
    public void SetData(int id, int chapter)
    {
        int? sheet = id switch
        {
            // Reserved: this number stands for the last sheet, and no ware has it as its id.
            DropItem.LastSheet => DropItem.LastSheet,
            >= FirstWithSheet and <= LastWithSheet => id - FirstWithSheet,
            _ => null,
        };

        // The table counts chapters from 1.
        if (sheet is { } number && Tov_Data.Instance.GetDropItemData(number, chapter + 1) is { } row)
        {
            // The table has the weights in the order in which the ware's template names the kinds of drops.
            foreach ((Tov_ItemType kind, float chance) in wareItems.Keys.ToArray().Zip(row.chance))
            {
                wareItems[kind] = chance;
            }
        }
    }

    /// <summary>Takes health from the ware, which breaks when none is left.</summary>
    public void GetDamage(float dmg)
    {
        if (isDead)
        {
            return;
        }

        health -= dmg;
        if (health <= 0)
        {
            isDead = true;
            Tov_SoundManager.Instance.PlayAudio(sndBreak, loop: false);
            StartRoutine(Break());
            SetCollider(false);
            return;
        }

        Tov_SoundManager.Instance.PlayAudio(sndHit, loop: false);
        if (!isHit)
        {
            StartRoutine(Hit());
        }
    }

    /// <summary>Hits the ware if the pointer is on it. It is called in each frame for which the pointer is held.</summary>
    public void TouchObjectCheck()
    {
        if (Get<CircleCollider>() is { IsOn: true } collider && collider.Bounds.Contains(Stage.Input.PointerInWorld))
        {
            GetDamage(TouchDamage);
        }
    }

    protected override void OnStarted() => anim = Node.Children.FirstOrDefault()?.Get<Animator>();

    private IEnumerator<Wait> Hit()
    {
        isHit = true;
        anim?.SetFlag("hit", true);
        yield return Wait.Seconds(HitTime);
        isHit = false;
        anim?.SetFlag("hit", false);
    }

    private IEnumerator<Wait> Break()
    {
        anim?.SetFlag("hit", false);
        anim?.SetFlag("die", true);
        Drop();
        yield return Wait.Seconds(BreakTime);
        if (actionBreak != null)
        {
            actionBreak(Node);
        }
        else
        {
            Tov_MapObjectManager.Instance.RemoveObject(Node);
        }
    }

    private void SetCollider(bool on)
    {
        if (Get<Collider>() is { } collider)
        {
            collider.IsOn = on;
        }
    }

    /// <summary>Drops something by the weights, or anything at all if the ware has none. Weights that are all 0 drop nothing.</summary>
    private void Drop()
    {
        if (actionItemDrop != null)
        {
            actionItemDrop(Node);
        }
        else if (wareItems.Count == 0)
        {
            Tov_ItemManager.Instance.RandomBoxItem(Node);
        }
        else if (kUtils.RandomTable([.. wareItems.Values]) is var pick and >= 0)
        {
            Tov_ItemManager.Instance.SetBoxItem(wareItems.Keys.ElementAt(pick), Node);
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The health of a ware that <see cref="Reset"/> has made whole.</summary>
    private const float FullHealth = 10;

    /// <summary>Makes a broken ware whole again.</summary>
    public void Reset()
    {
        anim?.SetFlag("die", false);
        anim?.Play("idle");
        health = FullHealth;
        isDead = false;
        SetCollider(true);
    }
}
