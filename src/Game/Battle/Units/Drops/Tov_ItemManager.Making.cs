using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Makes the drops of fallen units, boxes and carts: first by what holds them, then each kind, and last the drop itself.
public sealed partial class Tov_ItemManager
{
    /// <summary>The chance that a box holds something other than a coin.</summary>
    private const float NoCoinInBox = 0.6f;

    /// <summary>Drops something of a kind that was drawn.</summary>
    public void SetBoxItem(Tov_ItemType type, Node box)
    {
        switch (type)
        {
            case Tov_ItemType.Soldier:
                // This drops nothing. Prisoners come only from RandomBoxItem.
                break;
            case Tov_ItemType.GoldCoin:
                SoldierKillItem(box, height: 0);
                break;
            case >= Tov_ItemType.GradeUp_Fire and <= Tov_ItemType.GradeUp_Total:
                GradeUpItem(box, type);
                break;
            case >= Tov_ItemType.ExpStone_D and <= Tov_ItemType.ExpStone_S:
                ExpStoneItem(box, type);
                break;
            case >= Tov_ItemType.Treasure_D and <= Tov_ItemType.Treasure_S:
                TreasureItem(box, type);
                break;
            default:
                HpItem(box, type);
                break;
        }
    }

    /// <summary>
    /// Drops a coin or, by chance, any other kind of drop. Here a reward's grade is the value that <see cref="items"/> has for its kind.
    /// </summary>
    public void RandomBoxItem(Node box)
    {
        if (Chance.Value > NoCoinInBox)
        {
            SoldierKillItem(box, height: 0);
        }
        else
        {
            const int FirstAfterCoin = (int)Tov_ItemType.GoldCoin + 1;
            DropAsListed(box, (Tov_ItemType)Chance.Whole(FirstAfterCoin, (int)Tov_ItemType.TypeNum));
        }
    }

    /// <summary>Drops a single coin, for a soldier, a hero or a box.</summary>
    /// <param name="pos">The place from which the coin comes.</param>
    /// <param name="height">The height of the ground on which the coin lands, or 0 for the ground at its source.</param>
    public void SoldierKillItem(Node pos, float height) => GoldItem(pos, count: 1, height);

    /// <summary>Drops some coins, in the modes that have any.</summary>
    /// <param name="pos">The place from which they come.</param>
    /// <param name="count">The number of coins.</param>
    /// <param name="height">The height of the ground on which they land, or 0 for the ground at their source.</param>
    public void GoldItem(Node pos, int count, float height)
    {
        bool hasCoins = Conductor.sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro;
        if (!hasCoins || CopyInfo(Tov_ItemType.GoldCoin) is not { } info)
        {
            return;
        }

        info.value = CoinValue;
        target = Conductor.gameUI?.GoldTarget;
        for (int i = 0; i < count; i++)
        {
            CreateItemObject(Template(info), pos, info, height);
        }
    }

    /// <summary>Drops food or a potion.</summary>
    public void HpItem(Node pos, Tov_ItemType type) => DropAsListed(pos, type);

    /// <summary>Drops material for equipment.</summary>
    public void TreasureItem(Node pos, Tov_ItemType type) => Reward(pos, type, Tov_ItemType.Treasure_D);

    /// <summary>Drops a flask of elixir.</summary>
    public void ExpStoneItem(Node pos, Tov_ItemType type) => Reward(pos, type, Tov_ItemType.ExpStone_D);

    /// <summary>Drops a stone of promotion.</summary>
    public void GradeUpItem(Node pos, Tov_ItemType type) => Reward(pos, type, Tov_ItemType.GradeUp_Fire);

    /// <summary>Drops a reward of the grade that its kind names.</summary>
    /// <param name="source">The place from which it comes.</param>
    /// <param name="type">The kind of drop.</param>
    /// <param name="first">The kind that is the lowest grade of the same reward. The grades follow it in their order.</param>
    private void Reward(Node source, Tov_ItemType type, Tov_ItemType first)
    {
        if (CopyInfo(type) is { } info)
        {
            info.value = type - first;
            CreateItemObject(Template(info), source, info, height: 0);
        }
    }

    /// <summary>Drops something just as <see cref="items"/> describes its kind.</summary>
    private void DropAsListed(Node source, Tov_ItemType type)
    {
        if (CopyInfo(type) is { } info)
        {
            CreateItemObject(Template(info), source, info, height: 0);
        }
    }

    /// <summary>A copy of what the template tells about a kind of drop, or null if it doesn't have that kind.</summary>
    private Tov_ItemInfo? CopyInfo(Tov_ItemType type)
    {
        if (items.TryGetValue(type, out Tov_ItemInfo? info))
        {
            return info.Clone();
        }

        Log.Error($"Item Not Found {type}");
        return null;
    }

    /// <summary>Throws a drop out of a place. A coin will fly to the present <see cref="target"/>.</summary>
    /// <param name="template">The drop's template, or null for none.</param>
    /// <param name="pos">The place.</param>
    /// <param name="info">What the drop is.</param>
    /// <param name="height">The height of the ground on which it lands, or 0 for the ground at the place.</param>
    public void CreateItemObject(Node? template, Node? pos, Tov_ItemInfo info, float height)
    {
        if (template == null || !pos.Exists())
        {
            return;
        }

        Node made = Tov_Utility.Instantiate(template, info.objectName, parent: null);
        made.Name = info.objectName;

        // A drop from the pool may still hang under the object under which it was kept.
        made.SetParent(null, keepWorld: true);
        made.Position = pos.Position;
        if (made.Get<Tov_ItemObject>() is not { } drop)
        {
            Log.Error($"{info.objectName} is no drop");
            made.Destroy();
            return;
        }

        drop.target = target;
        drop.info = info.Clone();
        if (height != 0)
        {
            drop.floorHeight = height;
            made.Position += StepAside(info.type);
        }
        else if (pos.Get<Tov_UnitUIManager>()?.shadow is { } ground)
        {
            // If the source is in the air, the drop falls down to the ground.
            drop.floorHeight = ground.Position.Y;
        }

        if (PictureOf(info) is { } picture)
        {
            drop.SetImage(Tov_AssetLoader.Instance.GetSpriteFromFile("ingameitem", picture));
        }

        drop.SetItem();
        itemList.Add(made);
    }

    /// <summary>
    /// How far a drop begins beside its source. Only a boss or a cart lets its drops begin so, because they come several at once. At present all of these are
    /// coins. The upper limits themselves are never drawn: a coin goes 0 or 1 to the left and 0 or 1 up.
    /// </summary>
    private static Vector2 StepAside(Tov_ItemType type) => type == Tov_ItemType.GoldCoin
        ? new Vector2(Chance.Whole(-1, 1), Chance.Whole(0, 2))
        : new Vector2(Chance.Whole(-2, 2), Chance.Whole(0, 3));

    /// <summary>The picture of a reward. Coins, food and potions look as their templates do.</summary>
    private static string? PictureOf(Tov_ItemInfo info) => info.type switch
    {
        >= Tov_ItemType.GradeUp_Fire and <= Tov_ItemType.GradeUp_Total => $"item_grade_{(int)info.value}_1",
        >= Tov_ItemType.ExpStone_D and <= Tov_ItemType.ExpStone_S => $"item_exp_{(int)info.value}_1",
        >= Tov_ItemType.Treasure_D and <= Tov_ItemType.Treasure_S => $"{(int)info.value + 1:00}",
        _ => null,
    };
}
