using System.Globalization;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Missions;

/// <summary>
/// What a player does, as the client asks the server for it. Nobody runs out of anything here: the player has plenty of everything, and waits before each
/// fight until tickets have come back.
/// </summary>
internal sealed class MissionPlayer(TestServer server)
{
    private const int Stage = 90, HeroId = 1001;

    /// <summary>The places of two goods among the shop's draws.</summary>
    private const int ElevenHeroes = 0, ElevenPieces = 2;

    private readonly int player = server.JoinGrown(30, static call =>
    {
        call.JoinGuild();
        call.CopyCampaignSquad(SquadNumber.WeekDungeon);
        call.CopyCampaignSquad(SquadNumber.Arena);
        call.SendExpeditions();
        for (int tower = 0; tower < TowerBook.Towers; tower++)
        {
            call.JoinTower(tower);
        }

        // The towers of the elements have raised the player in the Paper tower, whose floors are to be climbed here too. Until then the others are locked again.
        call.Get<TowerBook>().floors[0] = 0;
        call.Get<HeroBook>().room = call.Get<EquipBook>().room = 100_000;
        const int Plenty = 1_000_000_000;
        call.SetAmount(Tov_Property.GoldCoin, Plenty);
        call.SetAmount(Tov_Property.Gem, Plenty);

        // Elixir, and behind it the stones for which heroes are promoted.
        for (Tov_Property item = Tov_Property.Upgrade_1; item <= Tov_Property.Promotion_5; item++)
        {
            call.SetAmount(item, Plenty);
        }
    });

    /// <summary>Reads or changes the player's missions on the server, and gives back what the function returns.</summary>
    public T Touch<T>(Func<MissionBook, Call, T> work) => server.Touch(player, work);

    public TAnswer Ask<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        (int result, TAnswer answer) = server.Ask(request, player);
        Assert.True(result == Tov_NetErrorCode.SUCCESS, $"{request.page} answers {result}.");
        return answer;
    }

    public void WinStage()
    {
        Wait(TimeSpan.FromHours(1));
        string time = Ask(new Tov_NetStageStart { data = { stage_tid = Stage, slot = 1 } }).time;
        int code = FightAndProve(int.Parse(time, CultureInfo.InvariantCulture));

        // Only the client can count whom the squad has beaten: two heroes and a boss.
        const int HeroesBeaten = 1, BossesBeaten = 2;
        Mission[] beaten =
        [
            new() { type = MissionBook.ContinuingList, idx = HeroesBeaten, cnt = 2 },
            new() { type = MissionBook.ContinuingList, idx = BossesBeaten, cnt = 1 },
        ];
        Ask(new Tov_NetStageEnd { data = { stage_tid = Stage, slot = 1, clear_status = 3, time = code, mission = beaten } });
    }

    public void WinInArena()
    {
        Wait(TimeSpan.FromHours(4));
        int season = Ask(new Tov_NetPvpInfo()).season_no;
        int rival = Ask(new Tov_NetPvpMatchUser { data = { season_no = season } }).target_info!.user_key;
        int time = Ask(new Tov_NetPvpGameStart()).time;
        Ask(new Tov_NetPvpGameEnd { data = { target = rival, star = 3, code = FightAndProve(time) } });
    }

    public void WinInDungeon()
    {
        Wait(TimeSpan.FromHours(8));

        // The first dungeon of today. Its table counts elements from 1, and the request from 0.
        int day = Ask(new Tov_NetWeekDungeonInfo()).UserDailyDungeon!.today;
        int element = Touch((_, call) => call.Data.GetWeekDungeonInfoData(call.Data.GetWeekDungeonData(day)!.dungeonId[0])!.nation - 1);
        int time = Ask(new Tov_NetWeekDungeonStart { data = { day = day, lv = 1, country = element } }).time;
        Ask(new Tov_NetWeekDungeonEnd { data = { day = day, lv = 1, country = element, result = 1, code = FightAndProve(time) } });
    }

    public void DrawHeroes() => Ask(new Tov_NetShopBuyGotcha { data = { type = (int)Tov_ShopType.Gotcha, idx = ElevenHeroes } });

    public void DrawEquipment() => Ask(new Tov_NetShopBuyGotcha { data = { type = (int)Tov_ShopType.Gotcha, idx = ElevenPieces } });

    public void RetireHeroes() => Ask(new Tov_NetDecomposition { data = { general_key_list = Heroes(1) } });

    public void LevelUp() => Ask(new Tov_NetLevelUp { data = { general_idx = Heroes(1)[0], material_cnt = 1_000_000 } });

    public void Promote()
    {
        int hero = Heroes(1, level: 10)[0];
        Ask(new Tov_NetGradeUp { data = { general_idx = hero, material_list = [new() { item_key = (int)Tov_Property.Promotion_1 }] } });
    }

    public void Overpower()
    {
        int[] copies = Heroes(2);
        Ask(new Tov_NetOverPowerUp { data = { general_idx = copies[0], idx_list = copies[1..] } });
    }

    public void CollectExpedition()
    {
        Wait(TimeSpan.FromDays(1));
        Ask(new Tov_NetExploreReward { data = { explore_key = 1 } });
        Ask(new Tov_NetExploreStart { data = { explore_key = 1, type = 1 } });
    }

    /// <summary>
    /// Wins the next floor of a tower, or only lets a day pass if the tower is closed this week. Each five floors of the Paper tower open one of the others.
    /// </summary>
    public void ClimbFloor(int tower)
    {
        Wait(TimeSpan.FromDays(1));
        Tov_NetTopList.ResultInfo week = Ask(new Tov_NetTopList());

        // A number for each tower, which is 0 if it is closed. The Paper tower is always open.
        int[] open = [1, week.fire, week.light, week.water, week.dark];
        if (open[tower] > 0)
        {
            // Requests number the towers from -1.
            int type = tower - 1;
            int time = Ask(new Tov_NetTopGameStart { data = { type = type } }).time;
            Ask(new Tov_NetTopGameEnd { data = { type = type, star = 1, code = FightAndProve(time) } });
        }
    }

    public void Raid()
    {
        Wait(TimeSpan.FromDays(1));
        Ask(new Tov_NetGuildRaidStart());
        Ask(new Tov_NetGuildRaidEnd());
    }

    public void UpgradeEquipment()
    {
        int[] pieces = Pieces(3);
        Ask(new Tov_NetEquipLevelUp { data = { equip_idx = pieces[0], idx_list = pieces[1..] } });
    }

    public void CombineHeroes() => Ask(new Tov_NetHeroComposition { data = { rare = 1, general_list = Heroes(5) } });

    public void CombineEquipment() => Ask(new Tov_NetEquipComposition { data = { rare = 0, idx_list = Pieces(5) } });

    private void Wait(TimeSpan time) => server.Now += time;

    /// <summary>Fights for a minute, and gives the value by which the server checks the victory.</summary>
    /// <param name="time">What the answer to the battle's start called its time.</param>
    private int FightAndProve(int time)
    {
        Wait(TimeSpan.FromMinutes(1));
        return server.Touch<ServerBattle, int>(player, (battle, _) => VictoryProof.Of(battle.level, battle.heroesOwned, time));
    }

    /// <summary>Gives the player some heroes, and returns their keys.</summary>
    private int[] Heroes(int count, int level = 1) =>
        Touch((_, call) => Enumerable.Range(0, count).Select(_ => call.GiveHero(HeroId, level).key).ToArray());

    /// <summary>Gives the player some pieces of equipment, and returns their keys.</summary>
    private int[] Pieces(int count) =>
        Touch((_, call) => Enumerable.Range(0, count).Select(_ => call.GiveEquipment(grade: 0, type: 1).idx).ToArray());
}
