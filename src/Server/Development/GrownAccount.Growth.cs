namespace Hollin.TovRPG.Server;

/// <summary>What an account has after its days: its progress, its heroes and their equipment, its purse, and its upgrades in the arena.</summary>
internal sealed partial record GrownAccount
{
    /// <summary>Accounts up to this age have neither fought in the arena nor climbed a tower. Older ones have, on every day since they began.</summary>
    private const int DaysBeforeArena = 7;

    /// <summary>The stars of each stage that was won. The last stage of a chapter is harder.</summary>
    private const int UsualStars = 3, LastStageStars = 2;

    /// <summary>The fame that five fights in the arena and the day's reward bring.</summary>
    private const int FameADay = 30;

    /// <summary>
    /// The form in the arena with which an account is made: the first number, less the second for each of its days. So such accounts win about five fights in
    /// eight, as players do who have fought there for weeks. Older ones need weaker opponents for that.
    /// </summary>
    private const float BaseForm = 0.995f, FormLostADay = 0.0014f;

    /// <summary>The number of further heroes, who have half the squad's level, for second squads and expeditions.</summary>
    private const int Reserves = 7;

    /// <summary>The number of spare heroes, and of spare pieces of equipment, for each rarity up to the squad's.</summary>
    private const int Spares = 6;

    private static readonly Tov_Property[] Materials =
    [
        Tov_Property.Promotion_1, Tov_Property.Promotion_2, Tov_Property.Promotion_3, Tov_Property.Promotion_4,
        Tov_Property.Equip_Material_0, Tov_Property.Equip_Material_1, Tov_Property.Equip_Material_2, Tov_Property.Equip_Material_3,
        Tov_Property.Equip_Material_4, Tov_Property.Heart, Tov_Property.Mileage,
    ];

    private void Grow(Call call)
    {
        // The account is as far as residents are who have played for as many days.
        ProgressCurve.Param goal = call.Table<ProgressCurve>().At(Days);
        GrowProgress(goal, call);
        GrowHeroes(goal, call);
        call.SetAmount(Tov_Property.GoldCoin, goal.gold);
        call.SetAmount(Tov_Property.Gem, goal.gems);
        call.SetAmount(Tov_Property.Upgrade_1, goal.elixir);
        Array.ForEach(Materials, material => call.SetAmount(material, goal.materials));
        if (Days > DaysBeforeArena)
        {
            // Residents of the same age have a score and upgrades. Without the same, the account would lose every duel.
            ArenaStanding standing = ArenaMode.UpToDate(call).Standing;
            standing.Gain(UsualScore(call), Tov_PvpManager.RegularArena, call);
            standing.duelForm = Math.Max(ArenaStanding.LeastForm, BaseForm - (FormLostADay * Days));
            BuyUpgrades(FameADay * Days, call);
            ClimbTowers(call);
        }

        GrowPast(call);
        call.Get<Tickets>().FillUp(call);

        // The newcomers' event began with the account, so it ends that much earlier.
        call.Get<NewcomerStars>().end -= TimeSpan.FromDays(Days);

        // The player has today's stamps, so no card covers the lobby, and their rewards wait in the mailbox.
        call.Get<Attendance>().Stamp(Attendance.MonthCard, call);
        call.Get<Attendance>().Stamp(Attendance.WeekCard, call);
    }

    /// <summary>Brings the account to the goal's stage, level and lanterns, with all guides and stories up to there behind it.</summary>
    internal static void GrowProgress(ProgressCurve.Param goal, Call call)
    {
        CampaignBook campaign = call.Get<CampaignBook>();
        campaign.stars =
        [
            .. Enumerable.Range(1, goal.stages)
                .Select(static stage => stage % Tov_Data.StagesInChapter == 0 ? LastStageStars : UsualStars),
        ];
        campaign.last = goal.stages;
        while (campaign.IsBoxReady)
        {
            campaign.boxes++;
        }

        PlayerProgress progress = call.Get<PlayerProgress>();

        // The table has the level that players see, which counts from 1.
        progress.level = goal.level - 1;

        // A level begins with the experience at which the one before it ends.
        progress.exp = (long)(call.Data.GetUserLevelData(progress.level - 1)?.totalexp ?? 0);
        progress.SetTutorial((int)(TutorialType.End | TutorialType.pvp_End | TutorialType.WeekDungeon_End | TutorialType.Guild_End
            | TutorialType.Explore_End | TutorialType.Tower_End));
        progress.NoteStory(goal.stages);
        Array.Fill(call.Get<Airship>().lanterns, goal.airship);
    }

    /// <summary>
    /// Gives the account its heroes: a squad with equipment, reserves, a copy of each hero of the squad for overpowering, and spare ones for retiring
    /// and combining.
    /// </summary>
    internal static void GrowHeroes(ProgressCurve.Param goal, Call call)
    {
        HeroCopy[] squad = MakeSquad(goal, call);
        foreach (HeroCopy hero in squad)
        {
            call.GiveHero(hero.hero);
            Equip(hero, goal.equipment, call);
        }

        for (int i = 0; i < Reserves; i++)
        {
            call.GiveHero(NewHero((int)goal.worth, call), goal.heroLevel / 2);
        }

        for (int i = 0; i < Spares * ((int)goal.worth + 1); i++)
        {
            call.GiveHero(NewHero(worth: i / Spares, call));
        }

        for (int i = 0; i < Spares * ((int)goal.equipment + 1); i++)
        {
            call.GiveEquipment(grade: i / Spares, type: (i % EquipBook.Types) + 1);
        }

        Train(squad, goal.power, call);
        call.Get<HeroBook>().list.ForEach(static hero => hero.isNew = false);
    }

    /// <summary>The mean score in the arena of those residents who have played for about as many days.</summary>
    private int UsualScore(Call call)
    {
        const int Peers = 9;
        Town town = Town.UpToDate(call);
        return (int)town.ArenaScores(call.Today)
            .OrderBy(resident => Math.Abs(town.Find(resident.Key)!.DaysPlayed(call.Today) - Days))
            .Take(Peers)
            .Average(static resident => resident.Score);
    }

    /// <summary>Clears the floors that are too easy for the account. In each tower the next one is about as strong as the five best heroes whom it admits.</summary>
    private static void ClimbTowers(Call call)
    {
        var calculator = PowerCalculator.Of(call.UserKey, call);
        HeroCopy[] best = [.. call.Get<HeroBook>().list.OrderByDescending(calculator.Power).DistinctBy(static copy => copy.hero)];
        TowerBook towers = call.Get<TowerBook>();
        for (int tower = 0; tower < TowerBook.Towers; tower++)
        {
            int power = best.Where(hero => tower == 0 || HeroBook.ElementOf(hero, call) + 1 == tower).Take(SquadRules.Size).Sum(calculator.Power);
            int fitting = call.Data.GetTopInfoData(tower, start: 0, call.Data.MaxFloor(tower)).Count(floor => floor.power <= power);
            towers.floors[tower] = Math.Max(0, fitting - 1);

            // The element towers take turns each week.
            towers.cleared[tower] = TowerBook.IsOpen(tower, call.Today) ? call.Now : call.Now.AddDays(-7);
        }
    }

    /// <summary>Gives the account five heroes, and puts them into the campaign's first squad.</summary>
    private static HeroCopy[] MakeSquad(ProgressCurve.Param goal, Call call)
    {
        HeroCopy[] heroes =
        [
            .. Enumerable.Range(0, SquadRules.Size)
                .Select(place => call.GiveHero(NewHero(OfMean(goal.worth, place, SquadRules.Size), call), goal.heroLevel)),
        ];

        // The first hero leads, and players put somebody there whose leader skills help many.
        HeroCopy[] squad = [.. heroes.OrderByDescending(leader => Helped(leader, heroes, call))];
        call.Get<SquadBook>().Set(SquadNumber.Campaign1, [.. squad.Select(static hero => hero.key)], call);
        return squad;
    }

    /// <summary>Picks a hero of a rarity, if possible one whom the player hasn't had before.</summary>
    private static int NewHero(int worth, Call call)
    {
        int[] all = [.. call.Data.GetCollectionBookData(CollectionBookData.Heroes).Where(row => row.worth == worth).Select(static row => row.id)];
        int[] unmet = [.. all.Except(call.Get<HeroBook>().met)];
        int[] choice = unmet.Length > 0 ? unmet : all;
        return choice[call.Random.Next(choice.Length)];
    }

    /// <summary>How many of the squad's heroes the leader skills of one of them would help. Whom both help counts twice.</summary>
    private static int Helped(HeroCopy leader, HeroCopy[] squad, Call call) =>
        call.Data.GetHeroSkillParam(leader.hero)!.leaderSkillId.Select(LeaderSkill.TargetOf).Sum(target =>
            squad.Select(member => call.Data.GetHeroParam(member.hero)!)
                .Count(row => Tov_BuffManager.IsFor(target, (Tov_Nation)row.nation, (Tov_Gender)row.gender)));

    /// <summary>
    /// Raises the squad to the power of players who have come as far. The table's level is only what the campaign asks for, and players have raised their best
    /// heroes above it.
    /// </summary>
    private static void Train(HeroCopy[] squad, int power, Call call)
    {
        SquadProfile.Train([.. squad], power, PowerCalculator.Of(call.UserKey, call), call);
        foreach (HeroCopy hero in squad)
        {
            hero.exp = HeroGrowth.AtLevel(HeroBook.WorthOf(hero, call), hero.level).Exp;

            // Only a copy that is overpowered as often can overpower the hero further.
            call.Get<HeroBook>().list.FindAll(copy => copy.hero == hero.hero).ForEach(copy => copy.overpower = hero.overpower);
        }
    }

    /// <summary>Gives a hero a piece of each type in the hero's element.</summary>
    /// <param name="grade">The mean grade of the pieces.</param>
    private static void Equip(HeroCopy hero, float grade, Call call)
    {
        for (int type = 1; type <= EquipBook.Types; type++)
        {
            UserEquipData worn = call.GiveEquipment(OfMean(grade, type - 1, EquipBook.Types), type, hero);
            worn.element = HeroBook.ElementOf(hero, call);

            // The last level is left out, as in the residents' squads.
            worn.reinforce = Math.Max(0, EquipBook.MaxLevel(worn) - 1);
        }
    }

    /// <summary>
    /// The whole number for one of several places that together have a given mean. With a mean of 3.2 the first of five places gets 4, and the others get
    /// 3.
    /// </summary>
    private static int OfMean(float mean, int place, int places) => (int)(mean + ((places - place - 0.5f) / places));

    /// <summary>Spends fame on the arena's upgrades, the cheapest levels first.</summary>
    private static void BuyUpgrades(int fame, Call call)
    {
        int[] levels = call.Get<ArenaBook>().upgrades;
        List<(int Upgrade, int Price)> offers = [];
        foreach (int upgrade in Enumerable.Range(0, levels.Length))
        {
            // The first price is that of level 0, at which all upgrades begin.
            int[] prices = FormationUp.Require(upgrade + 1, call).point[1..];
            offers.AddRange(prices.Select(price => (upgrade, price)));
        }

        foreach ((int upgrade, int price) in offers.OrderBy(static offer => offer.Price))
        {
            if (price > fame)
            {
                return;
            }

            fame -= price;
            levels[upgrade]++;
        }
    }
}
