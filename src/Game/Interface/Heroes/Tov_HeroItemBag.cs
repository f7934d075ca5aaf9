using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the player has for making heroes stronger. Only a page for developers shows it.</summary>
public sealed class Tov_HeroItemBag : Component
{
    /// <summary>The numbers of the five items for levels and of the five stones for promotions.</summary>
    public Text[] levelupItem = [], gradeupItem = [];

    /// <summary>Hides the bag. Reserved: nothing calls it.</summary>
    public void Close() => Node.SetActive(false);

    protected override void OnEnabled()
    {
        Fill(levelupItem, Tov_Property.Upgrade_1);
        Fill(gradeupItem, Tov_Property.Promotion_1);
    }

    private static void Fill(Text[] counts, Tov_Property first)
    {
        foreach ((int i, Text count) in counts.Index())
        {
            count.Value = Format.Number(Tov_UserInfo.Instance.Amount(first + i));
        }
    }
}
