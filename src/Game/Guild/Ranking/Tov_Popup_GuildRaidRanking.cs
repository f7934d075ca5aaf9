using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what each member has added to the guild's raid score this season.</summary>
public sealed class Tov_Popup_GuildRaidRanking : Tov_Popup
{
    public CellList rankUserItems;

    [State]
    public Tov_RaidManager.RankUser[] rankUsers = [];

    /// <summary>The player's own rank. A resident may have the same name as the player, but no two members have the same rank.</summary>
    [State]
    public int ownRank;

    /// <summary>Asks the server for the ranking and opens the popup with it.</summary>
    public static void LookUp(Component screen) => screen.Ask(
        new Tov_NetGuildRaidRank(),
        show: static answer => Popups.Open<Tov_Popup_GuildRaidRanking>(popup =>
        {
            popup.rankUsers = [.. answer.rank_list.Select(static row => new Tov_RaidManager.RankUser(row.rank, row.score, row.name))];
            popup.ownRank = answer.my_rank;
        }),
        known: new() { [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved });

    public override void SetPopup()
    {
        int total = rankUsers.Sum(static user => user.score);
        rankUserItems.Show(rankUsers, (Tov_GuildRaidRankItem row, Tov_RaidManager.RankUser user) => row.SetRanker(user, total, isOwn: user.rank == ownRank));
        rankUserItems.ScrollTo(Array.FindIndex(rankUsers, user => user.rank == ownRank));
    }
}

/// <summary>A member's row in the ranking.</summary>
public sealed class Tov_GuildRaidRankItem : Component
{
    /// <summary>The mark of the player's own row.</summary>
    public Node own;

    public Text rankNum, scoreNum, ratio, userName;
    public Picture medal;

    /// <summary>Fills with the member's share.</summary>
    public Picture gauge;

    /// <param name="total">The scores of all members together, of which the row shows the member's share.</param>
    /// <param name="isOwn">Whether the row is the player's own.</param>
    public void SetRanker(Tov_RaidManager.RankUser user, int total, bool isOwn)
    {
        gauge.Fill = total > 0 ? (float)user.score / total : 0;
        ratio.Value = gauge.Fill.ToString("0.0%", CultureInfo.InvariantCulture);
        own.SetActive(isOwn);
        medal.Sprite = Tov_PvpRankingItem.Medal(user.rank);
        rankNum.Value = Format.Number(user.rank);
        scoreNum.Value = GuildLook.Score(user.score);
        userName.Value = Text.Escape(user.name);
    }
}
