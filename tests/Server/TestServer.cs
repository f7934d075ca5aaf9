using System.Buffers;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Data;

namespace Tests.Server;

/// <summary>A game server without a network, with a few small tables and a clock that stands still.</summary>
internal sealed class TestServer : IDisposable
{
    /// <summary>The items that the small tables give away.</summary>
    private const int Gold = (int)Tov_Property.GoldCoin, Gem = (int)Tov_Property.Gem, Ticket = (int)Tov_Property.Ticket;
    private const int Elixir = (int)Tov_Property.Upgrade_1, LanternPoint = (int)Tov_Property.Rice;

    private readonly PackageFolder tables = new();
    private readonly string? data;
    private readonly string? content;
    private GameServer game;

    /// <param name="data">Where its database lies; null keeps it in memory.</param>
    /// <param name="withContent">Plays by the game's own tables instead.</param>
    public TestServer(string? data = null, bool withContent = false)
    {
        this.data = data;
        if (withContent)
        {
            content = Playing.Content;
            game = Start();
            return;
        }

        AddHeroes();
        AddLevels();
        AddGifts();
        AddEvents();
        AddMissions();
        AddCampaign();
        game = Start();
    }

    public DateTime Now { get; set; } = new(2026, 5, 1, 12, 0, 0);

    /// <summary>The keys of what the player was told about the save.</summary>
    public List<string> Told { get; } = [];

    /// <summary>How far the clock goes on whenever the server looks at it. By default it stands still.</summary>
    public TimeSpan Tick { get; set; }

    /// <summary>Sends a request as the game does, and gives the result code and the answer.</summary>
    public (int Result, TAnswer Answer) Ask<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, int userKey = 0)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        ReciveData envelope = Send(request.page, Wire.Write(new SendData { user_key = userKey, data = request.data }));
        return (envelope.result, Wire.TryRead(envelope.data, out TAnswer? answer) ? answer : new TAnswer());
    }

    /// <summary>All that a player's client loads on its way into the lobby.</summary>
    public Tov_UserGame.ResultInfo Load(int player) => Ask(new Tov_UserGame(), player).Answer;

    /// <summary>Sends any text to an endpoint, and gives the envelope of the answer.</summary>
    public ReciveData Send(string endpoint, string text)
    {
        var answer = new ArrayBufferWriter<byte>();
        game.Answer(endpoint, text, answer);
        return Wire.TryRead(Encoding.UTF8.GetString(answer.WrittenSpan), out ReciveData? envelope)
            ? envelope
            : throw new InvalidDataException("There is no envelope.");
    }

    /// <summary>Makes an account that has the main guide behind it, and gives its key.</summary>
    public int Join(string member, string nickname) => game.Do(Register(member, nickname), static call =>
    {
        call.SkipTutorial();
        return call.UserKey;
    });

    /// <summary>Makes an account as the client does, and gives its key.</summary>
    public int Register(string member, string nickname)
    {
        var request = new Tov_UserConnect { data = { zp_key = member, nickname = nickname, sns_type = (int)Tov_SNS.GUEST, nation = Tov_UserInfo.Korean } };
        return Ask(request).Answer.user_key;
    }

    /// <summary>Makes an account that has played for some days and gives its key. It needs the game's own tables.</summary>
    /// <param name="nickname">The player signs in with it, too.</param>
    public int JoinGrown(int days, Action<Call>? prepare = null, string nickname = GrownAccount.UsualName) =>
        new GrownAccount(days, prepare) { Nickname = nickname }.Create(game, member: nickname);

    /// <summary>Does something on the server in a player's name, and gives back what the function returns.</summary>
    public TResult Touch<TResult>(int userKey, Func<Call, TResult> action) => game.Do(userKey, action);

    /// <summary>Does something on the server in a player's name.</summary>
    public void Touch(int userKey, Action<Call> action) => Touch(userKey, call =>
    {
        action(call);
        return true;
    });

    /// <summary>Works on what the server remembers of a player, and gives back what the function returns. It suits reading too.</summary>
    public TResult Touch<T, TResult>(int userKey, Func<T, Call, TResult> change)
        where T : class, new() => game.Do(userKey, call => change(call.Get<T>(), call));

    /// <summary>Changes what the server remembers of a player.</summary>
    public void Touch<T>(int userKey, Action<T, Call> change)
        where T : class, new() => game.Do(userKey, call => change(call.Get<T>(), call));

    /// <summary>Ends the server and starts another one on the same folder. Without a folder nothing is left.</summary>
    /// <param name="between">Runs while there is none.</param>
    public void Restart(Action? between = null)
    {
        game.Dispose();
        between?.Invoke();
        game = Start();
    }

    public void Dispose()
    {
        game.Dispose();
        tables.Dispose();
    }

    /// <summary>Four heroes and their book. Nothing strengthens them, neither equipment nor friends nor the airship.</summary>
    private void AddHeroes()
    {
        // Each hero begins with 200 battle points: the attack and a tenth of the health. They are of rank C, which is 2 in this table. All others count ranks
        // from 0, so it is 1 there.
        int[] heroes = [1001, 3001, 2005, 2017];
        tables.Add<CharacterData, CharacterData.Param>([.. heroes.Select(static id => new CharacterData.Param
        {
            Id = id,
            worth = 2,
            nation = 1,
            maxLevel = [10, 30],
            attack = [100, 210],
            attackPlus = [10, 12],
            health = [1000, 2100],
            healthPlus = [100, 120],
            defence = [0, 0],
            defencePlus = [0, 0],
        })]);
        CollectionBookData.Param[] heroBook = [.. heroes.Select(static id => new CollectionBookData.Param { id = id, worth = 1 })];
        tables.AddSheets<CollectionBookData, CollectionBookData.Param>([heroBook, []]);
        tables.Add<relationData, relationData.Param>([]);
        tables.Add<FlyShipSkillData, FlyShipSkillData.Param>([]);
        tables.Add<TreasureData, TreasureData.Param>([]);
    }

    /// <summary>The first levels of a player, with what each brings.</summary>
    private void AddLevels()
    {
        tables.Add<UserLevelData, UserLevelData.Param>(
            [new() { exp = 60, totalexp = 60, maxticket = 31, reward = [Gem], rewardCount = [30] },
            new() { exp = 80, totalexp = 140, maxticket = 32, reward = [Gem, LanternPoint], rewardCount = [30, 5] },
            new() { exp = 100, totalexp = 240, maxticket = 33, reward = [Gem, LanternPoint], rewardCount = [30, 5] }]);
    }

    /// <summary>What a new account has, and what some boxes hold.</summary>
    private void AddGifts()
    {
        // The fourth hero comes with the end of the main guide.
        tables.Add<StartGift, StartGift.Param>(
            [
                new() { heroId = 1001 }, new() { heroId = 3001 }, new() { heroId = 2005 },
                new() { itemId = Gold, count = 3000 }, new() { itemId = Gem, count = 300 },
            ],
            "server");
        tables.Add<BoxContent, BoxContent.Param>(
        [
            new() { itemId = (int)Tov_Property.Upgrade_3, kind = BoxContent.Kind.All, count = 1, reward = [Elixir], rewardCount = [60] },
            new()
            {
                itemId = (int)Tov_Property.RandomMaterialBox,
                kind = BoxContent.Kind.Any,
                count = 5,
                reward = [(int)Tov_Property.Equip_Material_1, (int)Tov_Property.Equip_Material_2],
                rewardCount = [1, 1],
            },
            new() { itemId = (int)Tov_Property.HeroCoupon_1, kind = BoxContent.Kind.Hero, count = 1, chance = [0, 1] },
        ]);
    }

    /// <summary>The gifts for attendance, a step of the festival, and two of the newcomers' stars.</summary>
    private void AddEvents()
    {
        tables.AddSheets<AttendanceData, AttendanceData.Param>(
            [
                [new() { day = 1, reward = Elixir, rewardCount = 200 }, new() { day = 2, reward = Gold, rewardCount = 5000 }],
                [new() { day = 1, reward = Ticket, rewardCount = 20 }],
            ],
            "event");
        tables.Add<EventMissionData, EventMissionData.Param>([new() { level = 1, count = 10, reward = Elixir, rewardCount = 200 }], "event");
        tables.Add<NewbieMissionData, NewbieMissionData.Param>(
            [new() { id = 1, count = 10, reward = Gem, rewardCount = 30 }, new() { id = 2, count = 25, reward = Gem, rewardCount = 40 }]);
    }

    /// <summary>Eight missions of the day, one of the week, a continuing one with two levels, and two of the guide.</summary>
    private void AddMissions()
    {
        MissionEvent[] daily =
        [
            MissionEvent.StageWon, MissionEvent.HeroLevelGained, MissionEvent.HeartSent, MissionEvent.DungeonWon,
            MissionEvent.ExpeditionHome, MissionEvent.ArenaFought, MissionEvent.HeroDrawn, MissionEvent.OthersFinished,
        ];
        tables.AddSheets<MissionData, MissionData.Param>(
        [
            [.. daily.Select(static (counted, place) => new MissionData.Param
            {
                id = place + 1,
                count = counted == MissionEvent.OthersFinished ? 5 : 2,
                type = Gem,
                rewardCount = 10,
                counted = counted,
            })],
            [new() { id = 1, count = 3, type = Gem, rewardCount = 40, counted = MissionEvent.StageWon }],
            [
                new() { id = 1, count = 40, type = Gem, rewardCount = 10, counted = MissionEvent.HeroBeaten },
                new() { id = 1, level = 1, count = 80, type = Gem, rewardCount = 10 },
            ],
            [
                new() { id = 1, count = 2, type = Gem, rewardCount = 45, goal = GuideGoal.StagesWon },
                new() { id = 2, count = 10, type = Ticket, rewardCount = 20, counted = MissionEvent.SkillCast },
            ],
        ]);
    }

    /// <summary>A chapter of eight stages, with three captains and a boss in each.</summary>
    private void AddCampaign()
    {
        const int Stages = 8;
        tables.AddSheets<ScenarioData, ScenarioData.Param>([[.. Enumerable.Range(1, Stages).Select(static stage =>
            new ScenarioData.Param { stage = stage, ticket = 3, gold = 50, uexp = 30, hexp = 60, gp = 2, elixir = 25 })]]);
        tables.Add<FirstClear, FirstClear.Param>([.. Enumerable.Repeat(new FirstClear.Param { itemId = Gem, count = 150 }, Stages)], "server");
        tables.Add<PromotionInfo, PromotionInfo.Param>([new() { worth = 1, getExp = [20, 60], maxExp = [180, 1380], maxLevel = [10, 30] }]);
        for (int stage = 1; stage <= Stages; stage++)
        {
            var map = new MapUnitPointData
            {
                param = [new() { unitId = 1001 }, new() { unitId = 1001 }, new() { unitId = 1001 }, new() { unitId = 9001, boss = 1 }],
            };
            tables.AddTable(map, "mapdata", $"Map_Stage{stage:00}");
        }
    }

    private GameServer Start() => new(new ServerSetup
    {
        DataFolder = data,
        ContentFolder = content ?? tables.Path,
        Calendar = () => Now += Tick,
        Tell = mishap => Told.Add(mishap.Key),
        Seed = 1,
    });
}
