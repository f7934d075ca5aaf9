using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A drop: it jumps out of its source, bounces, and waits to be gathered.</summary>
public sealed partial class Tov_ItemObject : Component
{
    /// <summary>Seconds by which a drop's flight goes on in a frame. It flies faster than things usually fall.</summary>
    private const float FlightStep = 3.5f * Clock.FixedStep;

    /// <summary>The upward speed below which a drop stays on the ground.</summary>
    private const float Rest = 0.2f;

    /// <summary>The alpha of the shadow under a prisoner.</summary>
    private const float ShadowStrength = 0.8f;

    /// <summary>The game seconds after which the drop lies still, even if it would go on bouncing.</summary>
    private const float LongestFall = 1.5f;

    /// <summary>The game seconds until coins and rewards are gathered by themselves.</summary>
    private const float Patience = 2.5f;

    public Node? shadow;

    /// <summary>The flash when a coin is taken.</summary>
    public Node? effect;

    public SpriteView? img;

    /// <summary>The sound when the drop is touched.</summary>
    [SoundNumber]
    public int sndHit;

    /// <summary>Whether the drop belongs to the battle's manager. Other screens have drops of their own.</summary>
    public bool manager = true;

    /// <summary>The widget to which a coin flies.</summary>
    [State]
    public Node? target;

    [State]
    public Tov_ItemInfo info = new();

    /// <summary>The height of the ground, or 0 for the height at which the drop begins.</summary>
    [State]
    public float floorHeight;

    /// <summary>Runs when a coin has arrived, and gets the coin. Only screens without the battle's manager use it.</summary>
    [State]
    public Action<Node>? actionItemGet;

    /// <summary>Whether the drop has landed and can be gathered.</summary>
    [State]
    public bool dropDown;

    /// <summary>Whether the drop was gathered.</summary>
    [State]
    public bool getItem;

    private Animator? animator;

    /// <summary>Whether the drop is gathered by itself, as coins and rewards are.</summary>
    internal bool ComesByItself => info.type is Tov_ItemType.GoldCoin or (>= Tov_ItemType.Treasure_D and <= Tov_ItemType.GradeUp_Total);

    private static Tov_ItemManager Items => Tov_ItemManager.Instance;

    public void SetImage(Sprite? sprite)
    {
        if (img != null && sprite != null)
        {
            img.Sprite = sprite;
        }
    }

    /// <summary>Throws the drop up.</summary>
    public void SetItem()
    {
        shadow?.SetActive(false);
        if (floorHeight == 0)
        {
            floorHeight = Node.Position.Y;
        }

        dropDown = getItem = isCounted = false;
        StartRoutine(DropDown());
    }

    /// <summary>Gathers the drop if the pointer is on it.</summary>
    public void TouchObjectCheck()
    {
        bool canBeGathered = dropDown && !getItem;
        if (!canBeGathered || Get<Collider>()?.Bounds.Contains(Stage.Input.PointerInWorld) != true)
        {
            return;
        }

        // A coin or a reward would otherwise be gathered a second time, by itself.
        StopRoutines();
        Tov_SoundManager.Instance.PlayAudio(sndHit, loop: false);
        Gather();
    }

    protected override void OnCreated() => animator = Get<Animator>() ?? Node.GetBelow<Animator>(inactiveToo: true);

    protected override void OnEnabled() => effect?.SetActive(false);

    /// <summary>Forgets the ground, since a drop that comes from the pool again lands elsewhere.</summary>
    protected override void OnDisabled() => floorHeight = 0;

    private void ShowShadow()
    {
        shadow?.SetActive(true);
        if (info.type == Tov_ItemType.Soldier && shadow?.Get<SpriteView>() is { } view)
        {
            view.Colour = Colour.White.WithAlpha(ShadowStrength);
        }
    }

    /// <summary>Lets the drop fly and bounce. Once it lies still it can be gathered, and some drops come by themselves after a while.</summary>
    private IEnumerator<Wait> DropDown()
    {
        var fall = new Throw(FirstPush(), floorHeight, Rest);
        animator?.SetFlag("play", true);
        for (float passed = 0; !fall.Rests && passed < LongestFall; passed += Stage.Clock.Delta)
        {
            Node.Position = fall.Step(Node.Position, FlightStep);
            if (fall.Landed)
            {
                ShowShadow();
            }

            yield return Wait.GameFrame;
        }

        Node.Position = Node.Position with { Y = floorHeight };
        ShowShadow();
        dropDown = true;
        if (manager && ComesByItself)
        {
            yield return Wait.Seconds(Patience);
            Gather();
        }
    }

    /// <summary>The speed with which the drop is thrown up and to one side, in world units for a second of flight. Prisoners always go to the left.</summary>
    private Vector2 FirstPush()
    {
        bool isBattleCoin = manager && info.type == Tov_ItemType.GoldCoin;
        if (isBattleCoin)
        {
            return CoinPush();
        }

        bool toLeft = info.type == Tov_ItemType.Soldier || Chance.Value > 0.5f;
        float aside = Chance.Between(1.5f, 2);
        float up = Chance.Between(5.1f, 7.2f);
        return new Vector2(toLeft ? -aside : aside, up);
    }

    /// <summary>The same speed for a battle's coin. Coins fly to the right and to the left in turn.</summary>
    private static Vector2 CoinPush()
    {
        // The count begins anew after an even number, so that the turns go on.
        const int CoinsInRound = 40;
        bool toLeft = Items.frame % 2 == 1;
        Items.frame = (Items.frame + 1) % CoinsInRound;
        float aside = toLeft ? -Chance.Between(0.2f, 2) : Chance.Between(0.2f, 1.5f);
        float up = Chance.Between(5.1f, 8.4f);
        return new Vector2(aside, up);
    }

    // The rest is reserved: nothing uses it.

    public Node? uiObject;

    /// <summary>The same as <see cref="ComesByItself"/>, whatever the argument.</summary>
    public bool IsGetAutoItem(Tov_ItemType type) => ComesByItself;
}
