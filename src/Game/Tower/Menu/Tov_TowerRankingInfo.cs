using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row of a tower's ranking.</summary>
public sealed class Tov_TowerRankingInfo : Component
{
    // The background of other players' rows, and that of the player's own.
    private static readonly string[] spBack = ["UI_Tower_09", "UI_Tower_10"];

    private static readonly Colour ClearTextColour = new(0.31f, 0.38f, 0.23f);

    public Picture rankIcon;
    public Text rankNum, floorNum, userName, clearTime;

    // Only the rows of the list have these two.
    public Picture? backPanel;
    public Text? guildName;

    /// <param name="own">Whether this is the player's own row beside the list.</param>
    public void SetInfo(Tov_TopRankUser user, bool own)
    {
        rankIcon.Sprite = Tov_PvpRankingItem.Medal(user.rank);
        rankNum.Value = Format.Number(user.rank);
        floorNum.Value = Format.Number(user.floor);
        userName.Value = Text.Escape(user.name);
        DateTime cleared = Wire.ReadTime(user.clearTime);

        // A player who has cleared no floor has no date. The page hides such a row.
        clearTime.Value = cleared == default
            ? "0000.0.0"
            : Tov_Language.STR("value_floor_cleartime", cleared.ToString("yyyy.MM.dd", CultureInfo.InvariantCulture));
        if (!own)
        {
            int look = user.userKey == Tov_UserInfo.Instance.userKey ? 1 : 0;
            backPanel?.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", spBack[look]);
            clearTime.Colour = ClearTextColour;
            guildName?.Value = Text.Escape(user.guildName);
            guildName?.Node.SetActive(user.guildName.Length > 0);
        }
    }
}
