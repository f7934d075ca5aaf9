using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The weekly contest in full: the match of the player's guild, the matches of one battlefield at a time, and the points of each member. The battlefields
/// are numbered, and each has a few matches.
/// </summary>
public sealed class Tov_GuildBattleInfo : Component
{
    public Text battleFieldNum, battleStatus;

    /// <summary>The number of the listed battlefield, between the two arrows.</summary>
    public Text select;

    public Countdown endTime;

    /// <summary>The match at the top of the page. It is the own one until the player presses another.</summary>
    public Tov_GuildBattleRankItem ourBattleInfo;

    /// <summary>Says by how much the player's guild is ahead or behind in its own match.</summary>
    public Text standing;

    /// <summary>The ground of <see cref="standing"/>, which shows only for the own match and while the contest runs.</summary>
    public Picture ribbon;

    /// <summary>The looks of the ribbon: for a guild that is ahead, and for any other.</summary>
    public Sprite ahead, behind;

    /// <summary>The matches of the battlefield, and the members of the player's guild.</summary>
    public CellList rankingObjects, memberObjects;

    /// <summary>The battlefield whose matches are listed, counted from 1.</summary>
    [State]
    public int curbattleFieldSelect = 1;

    private Tov_GuildBattleVersus? matchAtTop;

    /// <summary>
    /// Says that the contest runs or, while the page still has the match of the last one, that the next is being prepared. The page loads the new match as
    /// soon as the player closes the result.
    /// </summary>
    public static string Status => Tov_Language.STR(IsRunning ? "value_Guild_battle_status_battle" : "value_Guild_battle_status_ready");

    private static Tov_GuildBattleManager Contest => Tov_UserInfo.Instance.guildManager.battleManager;

    private static bool IsRunning => Contest.battleStatus == ContestStatus.Running;

    public void SetInfo()
    {
        Node.SetActive(true);
        ShowAtTop(Contest.battleInfo);
        battleStatus.Value = Status;
        battleFieldNum.Value = Tov_Language.STR("value_Guild_battle_field", Format.Number(curbattleFieldSelect));
        select.Value = Tov_Language.STR("value_Guild_battle_field_1", Format.Number(curbattleFieldSelect));
        endTime.Run(Contest.endTime, static left =>
            Tov_Language.STR(IsRunning ? "value_Guild_battle_endtime" : "value_Guild_battle_starttime", left));
        rankingObjects.Show(
            Contest.battleRank,
            static (Tov_GuildBattleRankItem row, Tov_GuildBattleVersus match) => row.SetInfo(match),
            OnSelectMatch);

        // No row is selected while the own match is at the top.
        rankingObjects.Select(-1);
        memberObjects.Show(Contest.members, static (Tov_GuildBattleMemberItem row, Tov_GuildBattleMember member) => row.SetInfo(member));
    }

    public void OnMoveBattleField(bool next)
    {
        int field = curbattleFieldSelect + (next ? 1 : -1);
        if (field < 1)
        {
            TellNoSuchField();
            return;
        }

        int guild = Tov_UserInfo.Instance.guildManager.guildInfo.guildId;
        this.Ask(
            new Tov_NetGuildBattleMatchList { data = new() { guild_key = guild, competition_key = Contest.battlekey, page = field } },
            show: answer => ResultBattleField(field, answer),
            known: new() { [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end")) },
            quiet: true);
    }

    /// <summary>Shows a match at the top of the page. If it is there already, the own match takes its place.</summary>
    public void OnSelectMatch(Tov_GuildBattleVersus match)
    {
        if (match == matchAtTop)
        {
            rankingObjects.Select(-1);
            match = Contest.battleInfo;
        }

        ShowAtTop(match);
    }

    public void OnShowInfo() => Popups.Open<Tov_Popup_GuildBattleInfo>();

    private static void TellNoSuchField() => Popups.Toast(Tov_Language.STR("value_Guild_battle_end_field"));

    private void ShowAtTop(Tov_GuildBattleVersus match)
    {
        matchAtTop = match;
        ourBattleInfo.SetInfo(match);

        // The list has a record of its own for the player's match. So that match is known by its first guild, which is the player's.
        bool isOwn = match.ourGuild.guildKey == Contest.battleInfo.ourGuild.guildKey;
        ribbon.Node.SetActive(isOwn && IsRunning);
        ribbon.Sprite = match.Lead > 0 ? ahead : behind;
        standing.Value = match.LeadText;
    }

    private void ResultBattleField(int field, Tov_NetGuildBattleMatchList.ResultInfo answer)
    {
        if (answer.match_list == null)
        {
            TellNoSuchField();
            return;
        }

        curbattleFieldSelect = field;
        Contest.battleRank = [.. answer.match_list.Select(Tov_GuildBattleVersus.From)];
        SetInfo();
    }
}

/// <summary>A match at the top of the page, or in a row of its list.</summary>
public sealed class Tov_GuildBattleRankItem : Component
{
    /// <summary>How far the sign of the lead is moved towards the guild that is ahead, in screen units.</summary>
    private const float LeadOffset = 32;

    public ContestSide ours, theirs;
    public Text? battleField;

    /// <summary>The sign between the guilds, which is nearer to the one that is ahead. The first guild stands on the left.</summary>
    public Node victoryStatus;

    /// <summary>The points of the lead, with an arrow to the guild that has it. Only the rows of the list have it.</summary>
    public Text? lead;

    public void SetInfo(Tov_GuildBattleVersus match)
    {
        ours.Show(match.ourGuild);
        theirs.Show(match.enemyGuild);
        battleField?.Value = Tov_Language.STR("value_Guild_battle_field", Format.Number(match.battleField));

        Place marker = victoryStatus.UsePlace();
        marker.Position = marker.Position with { X = -LeadOffset * Math.Sign(match.Lead) };
        string points = Format.Number(Math.Abs(match.Lead));
        lead?.Value = match.Lead switch
        {
            > 0 => $"◀ {points}",
            < 0 => $"{points} ▶",
            _ => "",
        };
    }
}

/// <summary>A member's row in the contest, with the points that the member has won.</summary>
public sealed class Tov_GuildBattleMemberItem : Component
{
    public Text nickName, score;

    /// <summary>The place of a player without a medal.</summary>
    public Text place;

    /// <summary>The mark of the player's own row.</summary>
    public Node own;

    /// <summary>The medals of the first three. A member without points gets none.</summary>
    public Node[] medals = [];

    public void SetInfo(Tov_GuildBattleMember member)
    {
        bool hasMedal = member.rank < medals.Length && member.point > 0;
        foreach ((int rank, Node medal) in medals.Index())
        {
            medal.SetActive(hasMedal && rank == member.rank);
        }

        place.Value = hasMedal ? "" : Format.Number(member.rank + 1);
        own.SetActive(member.userKey == Tov_UserInfo.Instance.userKey);

        nickName.Value = Text.Escape(member.nickname);
        score.Value = Tov_Language.STR("value_score", Format.Number(member.point));
    }
}

/// <summary>The contest's rules; its words stand in its template.</summary>
public sealed class Tov_Popup_GuildBattleInfo : Tov_Popup;
