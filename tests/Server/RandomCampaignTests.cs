using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>
/// Sends requests of the campaign in a random order, some of them twice, too late or with false claims, and keeps its own account of what the player must have.
/// </summary>
public sealed class RandomCampaignTests : IDisposable
{
    private const int Steps = 600;

    /// <summary>With fewer paid battles the random order would have tried too little.</summary>
    private const int LeastPaid = 20;

    /// <summary>The limits between which the random stages lie. Some don't exist, and others aren't open yet.</summary>
    private const int LeastStage = -1, MostStage = 8;

    private readonly TestServer server = new(withContent: true);
    private readonly int player;
    private readonly int bystander;
    private readonly UserLevelData.Param[] levels;

    /// <summary>What the player must own, by item: what there was at first, and what the answers have brought.</summary>
    private Dictionary<int, int> owned;

    /// <summary>The battle that began last, and the one before it.</summary>
    private (int Stage, int Time) battle, earlier;

    /// <summary>Whether the last battle was reported and paid.</summary>
    private bool isPaid = true;

    public RandomCampaignTests()
    {
        player = server.Join("7", "Cinder");
        bystander = server.Join("8", "Sorrel");
        levels = server.Touch(player, static call => call.Data.GetUserLevelData());
        owned = Wealth(player);
    }

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true, Label = "with a guild's buff")]
    public void Players_own_exactly_what_the_answers_gave_them(int seed, bool hasBuff)
    {
        if (hasBuff)
        {
            server.Touch(player, static call =>
            {
                call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(1, UnlockStage.Guild)];
                Guild guild = call.JoinGuild();
                guild.buff = GuildShop.MoreExperience;
                guild.buffEnd = call.Now.AddYears(1);
            });
        }

        var random = new Random(seed);
        string before = Shown(bystander);
        int paid = 0;
        for (int i = 0; i < Steps; i++)
        {
            // Four steps in ten report a battle, and three begin one, of which one plays the last stage again.
            Action step = random.Next(10) switch
            {
                0 => () => server.Now += TimeSpan.FromSeconds(random.Next(600)),
                1 or 2 => () => Start(random.Next(LeastStage, MostStage + 1)),
                3 or 4 or 5 or 6 => () => paid += Report(Honest(random)) ? 1 : 0,
                7 => () => Lie(random),
                8 => random.Next(2) == 0 ? OpenBox : ReportLate,
                _ => () => PlayAgain(random.Next(4) == 0 ? random.Next(LeastStage, MostStage + 1) : battle.Stage),
            };
            step();
            Assert.Equal(owned.OrderBy(static stack => stack.Key), Wealth(player).OrderBy(static stack => stack.Key));
        }

        Assert.Equal(before, Shown(bystander));
        Assert.InRange(paid, LeastPaid, Steps);
    }

    private void Start(int stage)
    {
        int tickets = TicketsLeft();
        (int result, Tov_NetStageStart.ResultInfo answer) = server.Ask(new Tov_NetStageStart { data = { stage_tid = stage, slot = 1 } }, player);

        // A battle that was never reported costs nothing, since the answer to its start may have been lost. All of these stages have the same price.
        int price = result == Tov_NetErrorCode.SUCCESS && isPaid
            ? server.Touch(player, (CampaignBook campaign, Call call) => campaign.RequireOpen(stage, call).ticket)
            : 0;
        Assert.Equal(tickets - price, TicketsLeft());
        Began(result, stage, answer.time);
    }

    /// <summary>Begins a battle as the result screen does, which can only play the last stage again.</summary>
    private void PlayAgain(int stage)
    {
        var start = new Tov_GameStart { data = { chapter_no = 1, stage_no = stage, friend_key = 1 } };
        (int result, Tov_GameStart.ResultInfo answer) = server.Ask(start, player);
        Assert.True(stage == battle.Stage || result != Tov_NetErrorCode.SUCCESS);
        Began(result, stage, answer.time);
    }

    /// <summary>Remembers a battle if the server has let it begin, and fights for half a minute.</summary>
    private void Began(int result, int stage, string time)
    {
        if (result == Tov_NetErrorCode.SUCCESS)
        {
            earlier = battle;
            battle = (stage, int.Parse(time));
            isPaid = false;
            server.Now += TimeSpan.FromSeconds(30);
        }
    }

    /// <summary>What an honest client reports of the battle that began last, won or lost.</summary>
    private Tov_NetStageEnd Honest(Random random)
    {
        Tov_UserGame.ResultInfo state = server.Load(player);
        int stars = random.Next(4);
        return new Tov_NetStageEnd
        {
            data =
            {
                stage_tid = battle.Stage,
                slot = 1,
                clear_status = stars,
                time = stars > 0 ? VictoryProof.Of(state.UserCharacter!.lv - 1, state.UserGeneral.Length, battle.Time) : 0,
                gold = random.Next(400),
                item = [new() { type = (int)Tov_Property.Equip_Material_0, cnt = random.Next(3) }],
            },
        };
    }

    /// <summary>Reports the battle, which may have been reported before. Returns whether it was paid this time.</summary>
    private bool Report(Tov_NetStageEnd report)
    {
        Tov_UserGame.UserCharacterData before = server.Load(player).UserCharacter!;
        int level = before.lv;
        (int result, Tov_NetStageEnd.ResultInfo answer) = server.Ask(report, player);

        // The last battle can be reported any number of times, and is paid once.
        Assert.Equal(battle.Time > 0, result == Tov_NetErrorCode.SUCCESS);
        if (isPaid)
        {
            return false;
        }

        Assert.Equal(before.lv_exp + answer.reward_char_exp, answer.char_exp);
        Gain(Tov_Property.GoldCoin, answer.reward_gold);
        Gain(Tov_Property.Upgrade_1, answer.reward_stone);
        Gain(Tov_Property.GuildPoint, answer.reward_guild_pt);
        Gain((Tov_Property)answer.first_type, answer.first_cnt);
        Gain(Tov_Property.Equip_Material_0, report.data.item[0].cnt);
        for (; level < answer.char_lv; level++)
        {
            foreach ((int item, int count) in levels[level].reward.Zip(levels[level].rewardCount))
            {
                Gain((Tov_Property)item, count);
            }
        }

        isPaid = true;
        return true;
    }

    /// <summary>Reports a victory of another stage or squad, with a wrong value, or one that is too good.</summary>
    private void Lie(Random random)
    {
        Tov_NetStageEnd lie = Honest(random);
        lie.data.clear_status = 3;

        // Once a battle is paid, any report of it gets the first answer again. So only a report of another one is refused then.
        switch (random.Next(isPaid ? 2 : 4))
        {
            case 0:
                lie.data.stage_tid++;
                break;
            case 1:
                lie.data.slot = 2;
                break;
            case 2:
                lie.data.time = random.Next();
                break;
            default:
                lie.data.clear_status = 4;
                break;
        }

        Assert.NotEqual(Tov_NetErrorCode.SUCCESS, server.Ask(lie, player).Result);
    }

    /// <summary>Claims the victory of a battle after which another one has begun.</summary>
    private void ReportLate()
    {
        if (isPaid || earlier.Time == 0)
        {
            return;
        }

        Tov_UserGame.ResultInfo state = server.Load(player);
        int code = VictoryProof.Of(state.UserCharacter!.lv - 1, state.UserGeneral.Length, earlier.Time);
        var report = new Tov_NetStageEnd { data = { stage_tid = earlier.Stage, slot = 1, clear_status = 3, time = code } };
        Assert.NotEqual(Tov_NetErrorCode.SUCCESS, server.Ask(report, player).Result);
    }

    private int TicketsLeft() => server.Ask(new Tov_NetTicketCheck(), player).Answer.ticket_count;

    /// <summary>Opens the box that the campaign's stars fill, if it is full.</summary>
    private void OpenBox()
    {
        (int result, Tov_NetStageStarReward.ResultInfo answer) = server.Ask(new Tov_NetStageStarReward(), player);
        Gain(Tov_Property.Gem, result == Tov_NetErrorCode.SUCCESS ? answer.reward_cnt : 0);
    }

    private void Gain(Tov_Property item, int count)
    {
        if (count > 0)
        {
            owned[(int)item] = owned.GetValueOrDefault((int)item) + count;
        }
    }

    /// <summary>What is in the bag, and what still lies in letters.</summary>
    private Dictionary<int, int> Wealth(int key) => server.Touch(key, static (Bag bag, Call call) =>
    {
        IEnumerable<(int Item, int Count)> carried = bag.counts.Select(static stack => (stack.Key, stack.Value));
        IEnumerable<(int Item, int Count)> sent = call.Get<Mailbox>().letters
            .SelectMany(static letter => letter.gifts)
            .Select(static gift => ((int)gift.Item, gift.Count));
        return carried.Concat(sent)
            .GroupBy(static stack => stack.Item, static stack => stack.Count)
            .ToDictionary(static stacks => stacks.Key, static stacks => stacks.Sum());
    });

    /// <summary>Most of what a player has, without what the time alone changes.</summary>
    private string Shown(int key)
    {
        Tov_UserGame.ResultInfo state = server.Ask(new Tov_UserGame(), key).Answer;
        object?[] shown =
        [
            state.UserGeneral, state.UserEquip, state.UserItem, state.UserGeneralSlot, state.UserCharacter, state.LastStageTid,
            state.User!.cash_count, state.User.money_count,
        ];
        return Wire.Write(shown);
    }
}
