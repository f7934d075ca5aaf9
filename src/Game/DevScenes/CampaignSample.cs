using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A player in the middle of the campaign, for pages without a server.</summary>
public sealed record CampaignSample
{
    /// <summary>The ids of the player's heroes, the strongest first. The last one is a second copy.</summary>
    private static readonly int[] Heroes =
        [2017, 4013, 3003, 2004, 2002, 1004, 4014, 1011, 3001, 2005, 4018, 1007, 3008, 4010, 1001, 1015, 2019, 3013, 4016, 2001, 1009, 3005, 2001];

    /// <summary>The key of the first hero in the player's inventory. The others follow.</summary>
    private const int FirstKey = 100;

    /// <summary>The number of cleared stages.</summary>
    public int Cleared { get; init; } = 38;

    /// <summary>The stage that was played last, counted from 1 like the server's stages.</summary>
    public int Played { get; init; } = 38;

    public void FillPlayer()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.Init();
        player.InitSquads();
        player.nickName = "Sorrel";
        player.gold = 15584;
        player.cash = 945;
        player.ticket = 31;
        player.maxTicket = 47;
        Tov_GameManager.Instance.serverTime = Stage.Current.Clock.Now;
        player.lastTicketTime = Tov_GameManager.Instance.serverTime.AddSeconds(-46);
        player.tutorialLevel = (int)TutorialType.End;

        // The airship's elements begin at level 1.
        Array.Fill(player.skillPoint, 1);
        player.heroInven.Clear();
        foreach ((int i, int id) in Heroes.Index())
        {
            if (Tov_Data.Instance.GetHeroParam(id) is { } row)
            {
                player.heroInven.AddItem(Make(i, row), countup: false);
            }
        }

        // The first squad is full, with the five strongest heroes. The second one has the sixth and the tenth.
        for (int slot = 0; slot < SquadRules.Size; slot++)
        {
            player.SetScenarioHero(group: 0, slot, FirstKey + slot);
        }

        player.SetScenarioHero(group: 1, index: 0, FirstKey + SquadRules.Size);
        player.SetScenarioHero(group: 1, index: 1, FirstKey + 9);
    }

    /// <summary>Makes one of the player's heroes. The second one is overpowered and the seventh one is new, so that pages show how such heroes look.</summary>
    /// <param name="place">The hero's place in <see cref="Heroes"/>. Those further back are weaker.</param>
    /// <param name="row">The hero's row of the table.</param>
    private static Tov_InvenHeroData Make(int place, CharacterData.Param row) => new()
    {
        invenKey = FirstKey + place,
        heroId = row.Id,
        heroName = row.name,
        worth = row.Rarity,
        element = row.Element,
        count = 1,
        grade = Math.Max(0, 3 - (place / 5)),
        level = 39 - place,
        battlePoint = 1900 - (67 * place),
        overpower = place == 1 ? 2 : 0,
        isNew = place == 6,
    };

    /// <summary>What the server would tell of the campaign.</summary>
    public Tov_NetStageList.ResultInfo Stages()
    {
        Tov_NetStageList.StagData[] stages = [.. Enumerable.Range(1, Cleared).Select(ClearedStage)];
        int stars = stages.Sum(static stage => stage.clear_star);
        int earnedBoxes = stars / StarBox.Stars;

        // The player has yet to open the last box that was earned. If none was earned, the first one comes next.
        int nextBox = Math.Max(1, earnedBoxes);
        return new()
        {
            last_stage_tid = Played,
            stage_list = stages,
            total_star = stars,
            reward_max_star = nextBox * StarBox.Stars,
            is_reward = earnedBoxes > 0 ? 1 : 0,
        };
    }

    /// <summary>A cleared stage. Of five stages in a row, three have three stars and two have two.</summary>
    private static Tov_NetStageList.StagData ClearedStage(int number)
    {
        bool lacksStar = number % 5 is 3 or 4;
        return new() { stage_tid = number, clear_star = lacksStar ? 2 : 3 };
    }
}
