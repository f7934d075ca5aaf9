using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A box or a jar that can be smashed and drops something.</summary>
public sealed class Tov_Ware : Component
{
    /// <summary>Weights by kind of drop, in the template's order.</summary>
    public Tov_WareItemDictionary wareItems = [];

    public float health;

    /// <summary>Units that meet it attack it.</summary>
    public bool breakable;

    public int sndHit;
    public int sndBreak;

    [State]
    public Action<Node>? actionItemDrop;

    [State]
    public Action<Node>? actionBreak;

    [State]
    public Animator? anim;

    [State]
    public bool isDead;

    [State]
    public bool isHit;

    /// <summary>Takes the weights of a chapter from the drop table.</summary>
    public void SetData(int id, int chapter)
    {
    }

    public void GetDamage(float dmg)
    {
    }

    public void TouchObjectCheck()
    {
    }

    public void Reset()
    {
    }
}
