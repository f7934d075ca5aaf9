using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The picture and the name of an item. To show an item with its count, use a <see cref="RewardCell"/>.</summary>
public static class ItemIcon
{
    /// <summary>Fills an otherwise empty place with an item's picture, which replaces the one put there before.</summary>
    public static Node? Put(int item, Node place)
    {
        foreach (Node old in place.Children.ToArray())
        {
            old.Destroy();
        }

        Node? icon = Tov_AssetLoader.Instance.InstantiateFromFile("uiitem", item.ToString(CultureInfo.InvariantCulture), place);
        if (icon != null)
        {
            icon.LocalPosition = Vector2.Zero;
            icon.LocalScale = Vector2.One;
        }

        return icon;
    }

    public static Sprite? Sprite(Tov_Property item) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", ((int)item).ToString(CultureInfo.InvariantCulture));

    public static string Name(int item) => Tov_Language.STR_Data(Tov_Data.Instance.GetItemParam(item)?.name ?? "");
}
