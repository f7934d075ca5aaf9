using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What a drop does when it is gathered.
public sealed partial class Tov_ItemObject
{
    /// <summary>The id of the soldier whom a prisoner turns out to be: a swordsman.</summary>
    private const int RescuedSoldier = 11001;

    /// <summary>The colour of the message that tells of a reward.</summary>
    private const uint RewardColour = 0x5E1EE1;

    /// <summary>The seconds for which signs over the heroes show that a drop has charged their skills.</summary>
    private const float SignTime = 1;

    /// <summary>The factor by which a potion makes units faster.</summary>
    private const float PotionSpeed = 2;

    /// <summary>
    /// A coin has arrived when it is so near the counter either across or in height. One of the two is enough, so a coin right below the counter is there
    /// at once.
    /// </summary>
    private const float Arrived = 0.5f;

    /// <summary>How fast a coin flies, in world units a second for each unit that it has still to go.</summary>
    private const float FlightSpeed = 4;

    // The seconds until a coin's flash grows, those for which it is large, and its scale then.
    private const float FlashTime = 0.02f, GrownFlashTime = 0.03f;
    private const float GrownFlash = 7;

    /// <summary>The scale with which a coin's next flash begins, when the coin has come from the pool again. The first one has the template's scale.</summary>
    private const float NextFlash = 6;

    /// <summary>The seconds until food, a potion or a reward disappears after its use.</summary>
    private const float UseTime = 0.9f;

    /// <summary>The seconds until the box of a rescued soldier disappears.</summary>
    private const float RescueTime = 0.5f;

    /// <summary>Whether the coin or the reward is counted for the result already.</summary>
    private bool isCounted;

    /// <summary>The id of the item that a reward is. The items of a kind follow each other by their grades.</summary>
    private int RewardItemId
    {
        get
        {
            Tov_Property lowest = info.type switch
            {
                >= Tov_ItemType.GradeUp_Fire and <= Tov_ItemType.GradeUp_Total => Tov_Property.Promotion_1,
                >= Tov_ItemType.ExpStone_D and <= Tov_ItemType.ExpStone_S => Tov_Property.Upgrade_1,
                _ => Tov_Property.Equip_Material_0,
            };
            return (int)lowest + (int)info.value;
        }
    }

    /// <summary>Counts a battle's coin or reward for the result, once. Drops without <see cref="manager"/> belong to other screens.</summary>
    internal void Count()
    {
        if (!manager || isCounted || !ComesByItself)
        {
            return;
        }

        isCounted = true;
        if (info.type == Tov_ItemType.GoldCoin)
        {
            Items.dropGold += (int)info.value;
        }
        else
        {
            Items.getItems[RewardItemId] = Items.getItems.GetValueOrDefault(RewardItemId) + 1;
        }
    }

    /// <summary>Takes the drop, and lets it do what its kind does.</summary>
    private void Gather()
    {
        getItem = true;
        switch (info.type)
        {
            case Tov_ItemType.Soldier:
                Rescue();
                break;
            case Tov_ItemType.GoldCoin:
                StartRoutine(CoinTouchEffect());
                break;
            default:
                GainItem();
                break;
        }
    }

    /// <summary>Shows a short flash that grows for a moment, then sends the coin to the counter.</summary>
    private IEnumerator<Wait> CoinTouchEffect()
    {
        effect?.SetActive(true);
        yield return Wait.Seconds(FlashTime);
        SetFlash(GrownFlash);
        yield return Wait.Seconds(GrownFlashTime);

        SetFlash(NextFlash);
        effect?.SetActive(false);
        GainItemGold();
    }

    /// <summary>Sets the scale of the flash.</summary>
    private void SetFlash(float size)
    {
        effect?.LocalScale = new Vector2(size);
    }

    /// <summary>Counts the coin for the result at once, before it flies to the counter.</summary>
    private void GainItemGold()
    {
        shadow?.SetActive(false);
        Count();
        StartRoutine(GainAnimGold());
    }

    /// <summary>Where the counter is in the world now. It moves with the camera. In a battle without a counter it is null, and a coin arrives at once.</summary>
    public Vector2? targetPosition => target.Exists() && Camera.Main is { } camera ? camera.ScreenToWorld(target.Position) : null;

    private bool IsNear(Vector2 counter)
    {
        // The counter is above the field, so a coin always comes from below.
        bool isNearInHeight = counter.Y - Node.Position.Y <= Arrived;
        bool isNearAcross = Math.Abs(Node.Position.X - counter.X) <= Arrived;
        return isNearInHeight || isNearAcross;
    }

    /// <summary>Lets the coin fly to the counter, which then shows it.</summary>
    private IEnumerator<Wait> GainAnimGold()
    {
        while (targetPosition is { } counter && !IsNear(counter))
        {
            Node.Position = Vector2.Lerp(Node.Position, counter, Math.Min(1, Stage.Clock.Delta * FlightSpeed));
            yield return Wait.GameFrame;
        }

        if (actionItemGet != null)
        {
            // This coin belongs to another screen, which counts and removes it by itself.
            actionItemGet(Node);
            yield break;
        }

        // The result has counted the coin when it was gathered. This is what the counter on the screen has yet to show.
        Items.addGold += (int)info.value;
        Tov_SceneController.Instance.gameUI?.CountGold();
        Leave();
    }

    /// <summary>Uses anything but a coin or a prisoner.</summary>
    private void GainItem()
    {
        animator?.SetFlag("play", false);
        StartRoutine(GainAnimItem());
    }

    /// <summary>Lets the drop act, and removes it a little later.</summary>
    private IEnumerator<Wait> GainAnimItem()
    {
        switch (info.type)
        {
            case Tov_ItemType.HealthPotion or (>= Tov_ItemType.Chicken and <= Tov_ItemType.Acorn):
                HPItem(info.target);
                break;
            case Tov_ItemType.ManaPotion or Tov_ItemType.Ginseng or Tov_ItemType.Mushroom:
                MPItem();
                break;
            case Tov_ItemType.SpeedPotion:
                SpeedItem(info.target);
                break;
            default:
                RewardItem();
                break;
        }

        yield return Wait.Seconds(UseTime);
        Leave();
    }

    /// <summary>The player's units that a drop serves.</summary>
    private static Tov_Soldier[] Served(Tov_ItemTarget units) => units switch
    {
        Tov_ItemTarget.Hero => Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO),
        Tov_ItemTarget.Soldier => Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.SOLDIER),
        _ => Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player),
    };

    private void HPItem(Tov_ItemTarget units) => Array.ForEach(Served(units), unit => unit.SetHealRatio(info.value));

    private void SpeedItem(Tov_ItemTarget units) => Array.ForEach(Served(units), unit => unit.SetSpeedChange(info.value, PotionSpeed));

    /// <summary>Charges the skills of all the player's heroes by a part of a full charge, which is the drop's value.</summary>
    private void MPItem()
    {
        foreach (Tov_Soldier_Hero hero in Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>())
        {
            hero.skillCool += hero.maxCool * info.value;
            hero.conditionManager.AddCondition(Tov_Condition.CoolDown, SignTime);
        }
    }

    /// <summary>Keeps a reward for the result, and tells of it.</summary>
    private void RewardItem()
    {
        Count();
        Popups.Toast(Tov_Language.STR(MessageKey.Found, ItemIcon.Name(RewardItemId)), RewardColour);
    }

    /// <summary>Lets a prisoner join the squad.</summary>
    private void Rescue()
    {
        animator?.SetFlag("play", false);
        Tov_UnitManager.Instance.AddSoldier(RescuedSoldier, Node.Position);
        After(RescueTime, Leave);
    }

    /// <summary>Removes the drop from the field.</summary>
    private void Leave()
    {
        Items.RemoveItem(Node);
        Tov_Utility.Destroy(Node, info.objectName);
    }
}
