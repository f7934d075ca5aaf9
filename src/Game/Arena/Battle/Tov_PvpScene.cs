using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A duel in the arena, or in the limit battle, to which no screen leads.</summary>
[BattleMode(Tov_SceneGameType.PVP, "PvPUI", StartDelay = 1.5f)]
public sealed class Tov_PvpScene(Tov_SceneController controller) : DuelScene<Tov_NetPvpGameEnd>(controller)
{
    /// <summary>Seconds until a used ticket comes back. Client and server both use it.</summary>
    public const int PVP_REF_TICKET_TIME = 3600;

    protected override PlayerSquad OwnSquad => PlayerSquad.Arena;

    private static Tov_PvpManager Arena => Player.PvpManager;

    public override Node? Load() => Tov_AssetLoader.Instance.InstantiateFromFile("pvpmap", Arena.IsLimitBattle ? "Map_Pvp002" : "Map_Pvp001");

    /// <summary>What the player loses by leaving, which counts as a defeat.</summary>
    public override Loss LeavingCosts()
    {
        bool wasPaidWithGems = Arena.gemsPaid > 0;
        LostThing price = wasPaidWithGems ? LostThing.Of(Tov_Property.Gem, Arena.gemsPaid) : LostThing.Of(Tov_Property.Ticket_PVP, 1);
        int points = Arena.FallByDefeat;
        LostThing fall = new(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/arena"), Format.Number(points));
        return points > 0
            ? new(Tov_Language.STR("value_leave_arena", Format.Number(points)), price, fall)
            : new(Tov_Language.STR("value_leave_defeat"), price);
    }

    /// <summary>Adds the power of both squads. The limit battle doesn't admit every hero, and has no upgrades.</summary>
    public override LostFight Describe(LostFight fight) => fight with
    {
        IsDuel = true,
        Power = SquadRules.Power(OwnSquad.Heroes),
        RivalPower = Arena.matchPlayer?.powerScore ?? 0,
        Threat = Arena.matchPlayer?.star ?? 0,
        BestPower = Arena.IsLimitBattle ? 0 : fight.BestPower,
        Upgrade = Arena.IsLimitBattle ? null : EarlySkills(),
    };

    /// <summary>Leads back to the arena's menu. The limit battle has none, so it leads to the world's map.</summary>
    public override void Leave()
    {
        Tov_MenuType menu = Arena.IsLimitBattle ? Tov_MenuType.None : Tov_MenuType.Pvp;
        Tov_GameManager.Instance.SetWorldScene((int)menu);
    }

    protected override Tov_NetPvpGameEnd MakeReport(bool won)
    {
        Tov_NetPvpGameEnd report = Arena.IsLimitBattle ? new Tov_NetPvp2GameEnd() : new Tov_NetPvpGameEnd();
        report.data = new()
        {
            code = CheckValue(won), // proves a victory
            star = resultInfo.star,
            target = Arena.matchPlayer?.userKey ?? 0,
            mission = TellMissions(won),
        };
        return report;
    }

    protected override void TakeAnswer(Tov_NetPvpGameEnd report)
    {
        Tov_NetPvpGameEnd.ResultInfo answer = report.resultInfo;
        resultInfo.getGold = answer.add_money;
        resultInfo.getScore = answer.point;
        resultInfo.getExp = answer.char_exp; // all that the player has, since a duel brings none; no screen shows it
        resultInfo.getGuildPoint = answer.reward_guild_pt;
        resultInfo.Fame = answer.add_pvp_point;

        // The result screen counts from this score to the new one. If the season ended during the fight, this isn't the score that the menu showed.
        Arena.pvpInfo.battlePoint = answer.score - answer.point;
        Arena.TicketTime = Wire.ReadTime(answer.ticket_dt);
        Arena.matchCount = answer.pvp_ticket;
        SetTicketAlarm();

        // The menu tells the player of a new tier, and loads it with the rest of the standing.
        sceneController.Stage.Preferences.Set(PreferenceKey.TierResult, Math.Sign(answer.tier - Arena.pvpInfo.tier));
        Player.missionManager.MissionClearResult(answer.mission);

        // The server counts the fight with this report, so the guide mission asks for its count afterwards.
        Player.missionManager.CountForGuide(MissionEvent.ArenaFought);
        if (resultInfo.clear)
        {
            Player.missionManager.CountForGuide(MissionEvent.ArenaWon);
        }
    }

    /// <summary>The name of the upgrade that lets the squad cast earlier, if the player can buy a level. In a duel none weighs more.</summary>
    private static string? EarlySkills()
    {
        Tov_PvpUpgradeInfo upgrade = Arena.upgradeInfo[(int)ArenaUpgrade.StartCharge - 1];
        return upgrade.NextPrice <= Arena.fame ? Tov_Language.STR_Data(upgrade.Row.name) : null;
    }

    /// <summary>
    /// What the end report counts for missions. It takes over the counter of fallen heroes, in which those of both sides count, and begins it anew. There are no
    /// skills to report, since nobody casts by hand in a duel.
    /// </summary>
    private static Mission[] TellMissions(bool won)
    {
        Tov_MissionManager missions = Player.missionManager;
        int beaten = missions.killHero;
        missions.killHero = 0;
        var told = new List<Mission>();
        if (won)
        {
            told.AddRange(BattleMissions.Counting(MissionEvent.ArenaWon));
        }

        told.AddRange(BattleMissions.Counting(MissionEvent.ArenaFought));
        if (beaten > 0)
        {
            told.AddRange(BattleMissions.Counting(MissionEvent.HeroBeaten, beaten));
        }

        return [.. told];
    }

    /// <summary>
    /// Lets the device tell the player when all tickets have come back. Each missing ticket counts as a whole hour, although a part of the first hour
    /// may have passed. So the reminder comes up to an hour late, but never too early.
    /// </summary>
    private static void SetTicketAlarm()
    {
        const int Milliseconds = 1000;
        int delay = PVP_REF_TICKET_TIME * (Arena.maxMatchCount - Arena.matchCount) * Milliseconds;
        if (delay > 0)
        {
            Tov_GameManager.Instance.ZPSDK.RegisterAlarm(
                AlarmNumber.ArenaTickets, delay, Tov_Language.STR("push_arena_ticket_full_title"), Tov_Language.STR("push_arena_ticket_full_msg"));
        }
    }
}
