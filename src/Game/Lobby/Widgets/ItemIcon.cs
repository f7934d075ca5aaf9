using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Items on screens: picture and name.</summary>
public static class ItemIcon
{
    /// <summary>Puts an item's picture into a place, which it fills.</summary>
    public static Node? Put(int item, Node place)
    {
        Node? icon = Tov_AssetLoader.Instance.InstantiateFromFile("uiitem", item.ToString(CultureInfo.InvariantCulture), place);
        if (icon != null)
        {
            icon.LocalPosition = Vector2.Zero;
            icon.LocalScale = Vector2.One;
        }

        return icon;
    }

    public static string Name(int item) => Tov_Language.STR_Data(Tov_Data.Instance.GetItemParam(item)?.name ?? "");
}
