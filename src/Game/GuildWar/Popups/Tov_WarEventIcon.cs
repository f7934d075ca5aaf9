using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The picture and the name of a card, or of a bonus for victories in a row. The names of the cards' pictures have three digits and count from 0,
/// and those of the bonuses have one.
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

    /// <param name="order">The number of victories in a row.</param>
    public void SetBattleBonus(int order)
    {
        eventName?.Value = Tov_Language.STR($"value_Guild_war_attack_{order}");
        eventIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"EventItem{order}");
    }
}
