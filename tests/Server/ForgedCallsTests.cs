/*
 * Throws random but well-typed requests at a test server, to show that no input makes a handler
 * fail, log the player out or change another player. xUnit builds the class anew for each case, so
 * the constructor's rich player, bystander and clock are fresh each time. The random test picks a
 * handler, BodyOf finds the record it reads, Make fills that record, and Shown compares the
 * bystander before and after. The other tests send fixed calls for limits that chance would seldom
 * hit.
 */
using System.Reflection;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Sends every endpoint random values that fit its record, most of which no client would send.</summary>
public sealed class ForgedCallsTests : IDisposable
{
    private const int Calls = 2000;

    /// <summary>Fewer good answers than this would mean that hardly any call gets as far as changing something.</summary>
    private const int LeastGood = Calls / 4;

    /// <summary>The campaign's stages that are won, which opens every mode of play.</summary>
    private const int Stages = 40;

    /// <summary>
    /// Left out of the random calls, since later calls and the final checks still need the player's
    /// account.
    /// </summary>
    private const string DeletesTheAccount = "user/withdraw";

    // Limits, small numbers, and keys that some items, goods, heroes and residents have.
    private static readonly int[] Numbers = [int.MinValue, -1, 0, 1, 2, 3, 4, 5, 6, 10, 11, 101, 106, 118, 1001, 1_000_001, int.MaxValue];
    /// <summary>
    /// "Cinder" and "Moonlit" are already taken by the constructor's player and guild, the quote
    /// would break SQL that is joined from text, and the last one is 300 characters long.
    /// </summary>
    private static readonly string[] Texts = ["", "a", "Cinder", "Moonlit", "'; DROP TABLE account; --", new('x', 300)];

    private readonly TestServer server = new(withContent: true);
    private readonly int player;
    private readonly int bystander;

    public ForgedCallsTests()
    {
        player = server.Join("7", "Cinder");
        bystander = server.Join("8", "Sorrel");
        server.Touch(player, static (CampaignBook campaign, Call call) =>
        {
            campaign.stars.AddRange(Enumerable.Repeat(3, Stages));
            // Plenty of each item, so that few calls are refused just because the player can't
            // pay.
            foreach (Tov_Property item in Enum.GetValues<Tov_Property>().Where(static item => item is > 0 and < Tov_Property.Coupon))
            {
                call.Get<Bag>().Add(item, 100_000);
            }

            // With a squad for every mode of play.
            SquadBook squads = call.Get<SquadBook>();
            foreach (int squad in Enumerable.Range(0, 20).Where(SquadBook.IsSquad))
            {
                // Keys 1 to 4 are the heroes that a new player has. There is no fifth one, so the
                // last place gets 0.
                squads.Set(squad, [1, 2, 3, 4, 0], call);
            }
        });
        server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit" } }, player);

        // On this Monday the ships of a war set sail at two o'clock.
        server.Now = new DateTime(2026, 5, 4, 15, 0, 0);
    }

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_call_gets_an_answer_and_changes_no_other_player(int seed)
    {
        // A fixed seed draws the same endpoints and values again, so a failing case can be
        // repeated.
        var random = new Random(seed);
        string before = Shown(bystander);
        KeyValuePair<string, Handler>[] endpoints = [.. Handler.All.Where(static endpoint => endpoint.Key != DeletesTheAccount)];
        int good = 0;
        for (int i = 0; i < Calls; i++)
        {
            (string endpoint, Handler handler) = endpoints[random.Next(endpoints.Length)];
            object body = Make(BodyOf(handler), random);
            string text = Wire.Write(handler.HasEnvelope ? new SendData { user_key = player, data = body } : body);
            int result = server.Send(endpoint, text).result;
            Assert.True(result != Tov_NetErrorCode.SERVER_ERROR, $"{endpoint} fails at {text}");

            // Only the mailbox knows this code. Everywhere else it logs the player out.
            bool isMailbox = handler is Handler<Tov_NetMailReceiveAll.userData, Tov_NetMailReceiveAll.ResultInfo>;
            Assert.True(result != Tov_NetErrorCode.EXIST_NOT_DATA || isMailbox, $"{endpoint} logs out at {text}");
            good += result == Tov_NetErrorCode.SUCCESS ? 1 : 0;
            // Up to 99 seconds pass after each call, about 27 hours over all 2000. The run
            // therefore crosses midnight, and daily resets happen among the calls.
            server.Now += TimeSpan.FromSeconds(random.Next(100));
        }

        Assert.InRange(good, LeastGood, Calls);
        Dictionary<int, int> counts = server.Touch(player, static (Bag bag, Call _) => bag.counts);
        // A negative or huge count in a request must not leave the player owing items.
        Assert.All(counts, static stack => Assert.True(stack.Value >= 0, $"{stack.Value} of item {stack.Key}"));
        Assert.Equal(before, Shown(bystander));
    }

    /// <summary>
    /// Make never puts null into a list, so the first row does it by hand. The guild rows show that
    /// 29, 19 and 1 still pass, while a flag of 30, a mark of -1 or an open of 2 is refused.
    /// </summary>
    [Theory]
    [InlineData("user/limit/pvp/slot/setup", """{"group_list":[null]}""", Tov_NetErrorCode.NOT_COLLECT_CONNECT)]
    [InlineData("user/guild/info/modify", """{"flag":30}""", Tov_NetErrorCode.NOT_POSSIBLE)]
    [InlineData("user/guild/info/modify", """{"mark":-1}""", Tov_NetErrorCode.NOT_POSSIBLE)]
    [InlineData("user/guild/info/modify", """{"open":2}""", Tov_NetErrorCode.NOT_POSSIBLE)]
    [InlineData("user/guild/info/modify", """{"flag":29,"mark":19,"open":1}""", Tov_NetErrorCode.SUCCESS)]
    public void Only_values_that_a_screen_can_send_are_accepted(string endpoint, string body, int result) =>
        Assert.Equal(result, server.Send(endpoint, $$"""{"user_key":{{player}},"data":{{body}}}""").result);

    [Fact]
    public void Gold_stops_at_the_greatest_number()
    {
        int piece = server.Touch(player, static (Bag bag, Call call) =>
        {
            // Leaves room for a single coin, so the price of the piece would carry a plain int sum
            // past its end and make it negative.
            bag.counts[(int)Tov_Property.GoldCoin] = int.MaxValue - 1;
            return call.GiveEquipment(grade: 3, type: 1).idx;
        });
        Assert.Equal(int.MaxValue, server.Ask(new Tov_NetEquipSell { data = { equip_idx_list = [piece] } }, player).Answer.now_money);
    }

    [Fact]
    public void A_receipt_needs_the_secret()
    {
        const string Product = "tov.goods.109";
        Assert.NotEqual(Tov_NetErrorCode.SUCCESS, Buy(""));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Buy(StoreSecret.OfThisRun));

        // Both purchases use the same transaction id, so the second one also shows that a refused
        // receipt doesn't use the id up.
        int Buy(string secret)
        {
            string receipt = Receipt.Token(Product, "a", secret);
            return server.Ask(new Tov_NetCashShopBuy { data = { pid = Product, transaction_id = "a", purchase_token = receipt } }, player).Result;
        }
    }

    /// <summary>The record that a handler reads.</summary>
    private static Type BodyOf(Handler handler)
    {
        Type? type = handler.GetType();
        // Climbs from the handler's own class to the Handler<,> it derives from. A class without
        // that base would run past object to null and throw.
        while (type is not { IsGenericType: true } || type.GetGenericTypeDefinition() != typeof(Handler<,>))
        {
            type = type!.BaseType;
        }

        return type.GetGenericArguments()[0];
    }

    /// <summary>Fills a record, a list or a single value at random.</summary>
    private static object Make(Type type, Random random)
    {
        if (type == typeof(int))
        {
            return Numbers[random.Next(Numbers.Length)];
        }

        if (type == typeof(string))
        {
            return Texts[random.Next(Texts.Length)];
        }

        if (type.IsArray)
        {
            // Gives 0 to 6 elements, so empty lists are tried too.
            var list = Array.CreateInstance(type.GetElementType()!, random.Next(7));
            for (int i = 0; i < list.Length; i++)
            {
                list.SetValue(Make(type.GetElementType()!, random), i);
            }

            return list;
        }

        // Needs a constructor without parameters. Only public fields are filled, each by a further
        // call of Make, so a record with a field of its own type would never end. A type without
        // such fields, such as bool, keeps its default.
        object record = Activator.CreateInstance(type)!;
        foreach (FieldInfo field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            field.SetValue(record, Make(field.FieldType, random));
        }

        return record;
    }

    /// <summary>Most of what a player has, to see whether it stays the same.</summary>
    private string Shown(int key) => server.Touch(key, static (Bag bag, Call call) =>
    {
        // Written out as text, because the live objects could change along with the server and
        // would then equal themselves.
        object[] all = [bag, call.Get<HeroBook>(), call.Get<EquipBook>(), call.Get<SquadBook>(), call.Get<CampaignBook>(), call.Get<PlayerProgress>()];
        return Wire.Write(all);
    });
}
