using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row of the ranking.</summary>
public sealed class Tov_PvpRankingItem : Component
{
    /// <summary>The medals for the first three places, and the one that all others share.</summary>
    private static readonly string[] rankIcon = ["UI_PVP_Rank00", "UI_PVP_Rank01", "UI_PVP_Rank02", "UI_PVP_Rank03"];

    /// <summary>The background of other players' rows, and that of the player's own.</summary>
    private static readonly string[] rankback = ["UI_PVP_15", "UI_PVP_16"];

    public Text rank, userName, score, guildName;
    public Picture[] star = [];

    /// <summary>The parent of the stars, which compare the squad with the player's. The player's own row has none.</summary>
    public Node stars;

    /// <summary>The medal for the player's place.</summary>
    public Picture lastRank;

    public Picture back;

    // Whether this is the player's own row, and its place in the list. Reserved: nothing reads them.
    [State]
    public bool myRank;

    [State]
    public int index;

    /// <param name="place">The place in the ranking, counted from 1, or 0 for a player without one.</param>
    public static Sprite? Medal(int place)
    {
        string icon = place is >= 1 and <= 3 ? rankIcon[place - 1] : rankIcon[^1];
        return Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", icon);
    }

    public void SetRankInfo(Tov_PvpUser user, int index, bool isMine)
    {
        this.index = index;
        myRank = isMine;
        rank.Value = ArenaText.Rank(user.rank);
        userName.Value = Text.Escape(user.nickName);
        guildName.Value = Text.Escape(user.guildName);
        guildName.Node.SetActive(user.guildName.Length > 0);
        score.Value = ArenaText.Score(user.battlePoint);
        lastRank.Sprite = Medal(user.rank);
        back.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", rankback[isMine ? 1 : 0]);
        ArenaTier.ShowStars(star, user.star);
        stars.SetActive(!isMine);
    }
}
