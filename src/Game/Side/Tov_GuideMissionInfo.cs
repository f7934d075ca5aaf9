/*
 * Fills one face of the panel from a mission: its name, progress, reward picture and amount.
 * ItemIcon loads the picture, and SetInfo keeps its node so that the next call can replace it.
 */
using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One face of the guide mission's panel.</summary>
public sealed class Tov_GuideMissionInfo : Component
{
    public Text info;
    public Text? count;
    public Node itemPos;
    public Text rewardCount;

    /// <summary>0 shows the count.</summary>
    public int type;

    [State]
    public Node? itemObject;

    public void SetInfo(Tov_MissionData mission)
    {
        info.Value = mission.missionName;
        if (type == 0 && count != null)
        {
            // Progress is capped at the goal, so 12 of 10 shows as 10/10.
            count.Value = $"{Math.Min(mission.curCount, mission.maxCount)}/{mission.maxCount}";
        }

        // Put adds a new node on each call, so without this the old pictures would pile up in
        // itemPos.
        itemObject?.Destroy();
        itemObject = ItemIcon.Put(mission.rewardType, itemPos);
        rewardCount.Value = mission.rewardCount.ToString("N0", CultureInfo.InvariantCulture);
    }
}

/// <summary>Pictures of items on screens.</summary>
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

    /// <summary>
    /// An item without data looks up the empty key instead of throwing.
    /// </summary>
    public static string Name(int item) => Tov_Language.STR_Data(Tov_Data.Instance.GetItemParam(item)?.name ?? "");
}
