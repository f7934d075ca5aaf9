using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Exploration;

/// <summary>Expeditions on the server alone, for a player who has unlocked the first chapter's.</summary>
public sealed class ExplorationServerTests : IDisposable
{
    private const int Good = Tov_NetErrorCode.SUCCESS, Refused = Tov_NetErrorCode.NOT_POSSIBLE;

    /// <summary>What stands in a squad for an empty place, and the key of a hero in the campaign's squad.</summary>
    private const int Nobody = -1, InBattleSquad = 1;

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    /// <summary>The keys of three heroes who may go, and of a second copy of the first one.</summary>
    private readonly int[] heroes;

    public ExplorationServerTests()
    {
        // The second chapter's expeditions open with stage 16.
        int[] copies = [];
        player = server.JoinGrown(0, call =>
        {
            call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, 15)];
            copies = Array.ConvertAll([1002, 1003, 1004, 1002], hero => call.GiveHero(hero).key);
        });
        heroes = copies;
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_squad_of_different_heroes_who_are_free_is_saved_for_a_chapter_that_is_open()
    {
        Assert.Equal(Refused, Save(heroes[2], chapter: 2));
        Assert.Equal(Refused, Save(heroes[3]));
        Assert.Equal(Refused, Save(InBattleSquad));
        Assert.Equal(Good, Save(heroes[2]));
    }

    [Fact]
    public void An_incomplete_squad_can_be_saved_but_does_not_set_off()
    {
        Assert.Equal(Good, Save(Nobody));
        Assert.Equal(Refused, Send());
    }

    [Fact]
    public void An_expedition_sets_off_once_and_pays_once_when_it_is_back()
    {
        // Clients get the end in whole seconds, and may ask for the reward at that very moment.
        server.Now = server.Now.AddSeconds(0.4);
        Save(heroes[2]);
        Assert.Equal(Good, Send());
        Assert.Equal(Refused, Send());
        Assert.Equal(3, server.Load(player).UserGeneral.Sum(static hero => hero.is_explore));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Collect());

        server.Now = Wire.ReadTime(server.Ask(new Tov_NetExploreInfo(), player).Answer.explore_list.Single().reward_date);
        Assert.Equal(Refused, server.Ask(new Tov_NetExploreCancel { data = new() { explore_key = 1 } }, player).Result);
        Assert.Equal(Good, Collect());
        Assert.Equal(Refused, Collect());

        // What the three legs of the first chapter's longest expedition bring.
        Assert.Equal(
            [((int)Tov_Property.GoldCoin, 3700), ((int)Tov_Property.Upgrade_1, 101), ((int)Tov_Property.Equip_Material_0, 3)],
            server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox.Select(static letter => (letter.item_key_01, letter.item_count_01)).Order());
    }

    /// <summary>Saves a squad of the first two heroes and a third one.</summary>
    private int Save(int third, int chapter = 1)
    {
        var request = new Tov_NetExploreSlotSet { data = { chapter_no = chapter, mode = 1, slot1 = heroes[0], slot2 = heroes[1], slot3 = third } };
        return server.Ask(request, player).Result;
    }

    /// <summary>Sends the squad of the first chapter on the longest of its three expeditions, which takes eight hours.</summary>
    private int Send() => server.Ask(new Tov_NetExploreStart { data = { explore_key = 1, type = 3 } }, player).Result;

    private int Collect() => server.Ask(new Tov_NetExploreReward { data = { explore_key = 1 } }, player).Result;
}
