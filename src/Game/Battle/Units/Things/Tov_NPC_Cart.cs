using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A cart with a loose load: each touch shakes some coins off it.</summary>
public sealed class Tov_NPC_Cart : Tov_NPC
{
    private const string EffectPool = "CartEffect";
    private const int EffectsAtOnce = 30;

    /// <summary>The seconds for which the effect of a touch shows.</summary>
    private const float EffectTime = 2;

    /// <summary>The number of coins that a touch shakes off.</summary>
    private const int CoinsOfTouch = 3;

    /// <summary>How far in front of the cart its coins land, which is further down on the screen.</summary>
    private const float CoinDrop = 0.8f;

    /// <summary>The distance to the left of the ground around the camera at which the cart is removed.</summary>
    private const float Gone = 10;

    /// <summary>The effect at the cart when it is touched.</summary>
    public Node? effect;

    /// <summary>The pictures of the load, from the full one on.</summary>
    public Sprite[] pileImage = [];

    /// <summary>The sprite of the load.</summary>
    public SpriteView? pile;

    /// <summary>The health of the cart with its full load.</summary>
    public float health;

    /// <summary>The health that a touch takes.</summary>
    public float touchDmg;

    /// <summary>The health that is left. At 0 the cart stands still, and no longer notices a touch.</summary>
    [State]
    public float curHp;

    [State]
    public Collider? collider;

    public override void SetNPC()
    {
        base.SetNPC();
        if (effect != null)
        {
            kObjectPool.Instance.CreatePooledObject(EffectPool, EffectsAtOnce, effect);
        }

        collider = Get<Collider>();
        curHp = health;
        Node.SetActive(false);
    }

    public override void Play()
    {
        Node.SetActive(true);
        base.Play();
        ShowWalking(true);
    }

    /// <summary>Shakes coins off the cart if the pointer is on it.</summary>
    public void TouchObjectCheck()
    {
        if (collider?.Bounds.Contains(Stage.Input.PointerInWorld) != true)
        {
            return;
        }

        // The effect outlives a cart that leaves the field.
        Tov_NPCManager.Instance.StartRoutine(TouchEffect(Node.Position, Node.Rotation));
        animator?.SetTrigger("touch");
        curHp -= touchDmg;
        ShowLoad(curHp / health);
        Tov_ItemManager.Instance.GoldItem(Node, CoinsOfTouch, Node.Position.Y - CoinDrop);
        if (curHp <= 0)
        {
            curHp = 0;
            dead = true;
            ShowWalking(false);
            animator?.SetFlag("die", true);
        }
    }

    protected override void OnUpdate()
    {
        // An empty cart stays where it stopped until the field is cleared. While the battle pauses, no touch counts.
        if (!start || dead || Stage.Clock.Delta == 0)
        {
            return;
        }

        Step();
        if (Stage.Input.WentDown && !Stage.Input.IsOnWidget)
        {
            TouchObjectCheck();
        }

        if (Tov_SceneController.Instance.GetGroundBouns().Min.X > Node.Position.X + Gone)
        {
            Tov_NPCManager.Instance.RemoveObject(Node);
        }
    }

    /// <summary>Shows how much of the load is left, in fifths. From the start the cart shows the full load.</summary>
    private void ShowLoad(float left)
    {
        int look = left switch
        {
            < 0.2f => 4,
            < 0.4f => 3,
            < 0.6f => 2,
            < 0.8f => 1,
            _ => 0,
        };
        if (look > 0 && look < pileImage.Length && pile != null)
        {
            pile.Sprite = pileImage[look];
        }
    }

    private IEnumerator<Wait> TouchEffect(Vector2 place, Vector3 rotation)
    {
        if (effect == null)
        {
            yield break;
        }

        Node shown = Tov_Utility.Instantiate(effect, EffectPool, parent: null);
        shown.Position = place;
        shown.Rotation = rotation;
        yield return Wait.Seconds(EffectTime);
        Tov_Utility.Destroy(shown, EffectPool);
    }
}
