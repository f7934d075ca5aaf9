using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The picture and the name of a card, or of a bonus for victories in a row. Their pictures differ only in their digits: "EventItem001" is the second card, and
/// "EventItem1" the bonus for one victory.
/// </summary>
public sealed class Tov_WarEventIcon : Component
{
    public Picture eventIcon;
    public Text? eventName;

    public void SetIcon(Tov_GuildWarEvent card)
    {
        eventName?.Value = Tov_Language.STR_Data(card.name);
        eventIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"EventItem{card.id - 1:000}");
    }

    /// <param name="order">The number of victories in a row. The server counts up to 10, and there are as many pictures.</param>
    public void SetBattleBonus(int order)
    {
        eventName?.Value = Tov_Language.STR($"value_Guild_war_attack_{order}");
        eventIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"EventItem{order}");
    }
}
