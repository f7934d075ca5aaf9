using Bench.Campaign;
using Hollin.TovRPG;

namespace Bench.Promises;

/// <summary>Reads from the tables what makes a squad stronger from a fight's beginning on.</summary>
internal static class BonusRows
{
    /// <summary>The key of the first thing that a bonus gives to the player. The trials' own heroes have lower ones.</summary>
    private const int FirstKey = 5000;

    /// <summary>The factor on what equipment does for attack and health of a hero who has its element.</summary>
    private const float OwnElementFactor = 1 + HeroStatistics.OwnElementBonus;

    /// <summary>The numbers that old friends raise, in the order of <see cref="FriendGift"/>.</summary>
    private static readonly UnitNumber[] FriendGifts = [UnitNumber.Attack, UnitNumber.Health, UnitNumber.AttackSpeed, UnitNumber.Defence];

    /// <summary>The numbers that a drill raises, in the order of its rows.</summary>
    private static readonly UnitNumber[] Drilled = [UnitNumber.Attack, UnitNumber.Health, UnitNumber.Defence];

    /// <summary>Heroes of all elements and both genders.</summary>
    private static readonly int[] Company = [1001, 2006, 3001, 4002];

    private static Tov_Data Tables => Tov_Data.Instance;

    private static int[] Heroes => [.. Tables.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id)];

    public static IEnumerable<Promise> All() =>
        [.. Heroes.Select(Leader), .. Heroes.Select(Friends), .. Equipment(), .. Lanterns(), .. Upgrades(), .. Cards(), .. Buffs(), .. Modes()];

    private static Promise Make(
        string row, string text, int[] squad, Action<Tov_UserInfo> give, Func<IEnumerable<Gift>> gifts, Tov_SceneGameType mode = Tov_SceneGameType.PVP) =>
        new(row, text, () => new Bonus(squad, give, [.. gifts()]) { Mode = mode }.Fault());

    private static string TextOf(Gift[] gifts) =>
        string.Join(", ", gifts.Select(static gift => FormattableString.Invariant($"{gift.Number.Name} +{gift.Amount:0.####}")));

    /// <summary>What a hero's leader skills do for a squad that it leads.</summary>
    private static Promise Leader(int hero)
    {
        (string Text, float Value)[] skills = LeaderSkills(hero);
        int[] squad = [hero, .. Company.Where(id => id != hero)];
        return Make($"leader {hero}", string.Join(" ", skills.Select(static skill => skill.Text)), squad,
            static player => player.PvpManager.pvpInfo.leaderSlot = 1, () => LeaderGifts(skills));
    }

    private static IEnumerable<Gift> LeaderGifts((string Text, float Value)[] skills) =>
        skills.Select(static skill => Sentence.Read(skill.Text, skill.Value));

    private static (string Text, float Value)[] LeaderSkills(int hero) =>
    [
        .. Tables.GetHeroSkillParam(hero)!.leaderSkillId.Select(static id => Tables.GetSkillParam(id, SkillData.Leader)!)
            .Select(static skill => (Tov_Language.STR_Data(skill.explain), skill.value[Bonus.Grade])),
    ];

    /// <summary>What a hero gains if the player also has its old friends, at the first level.</summary>
    private static Promise Friends(int hero)
    {
        Gift[] gifts = FriendGiftsOf(hero);
        return Make($"friends of {hero}", TextOf(gifts), [hero], player => GiveFriends(player, hero), () => gifts);
    }

    private static Gift[] FriendGiftsOf(int hero) =>
        [.. OldFriend.Of(hero).Select(friend => new Gift(FriendGifts[(int)friend.Gift], friend.Bonus, helped => helped.id == hero))];

    private static void GiveFriends(Tov_UserInfo player, int hero)
    {
        foreach ((int i, OldFriend friend) in OldFriend.Of(hero).Index())
        {
            player.heroInven.AddItem(
                new Tov_InvenHeroData { invenKey = FirstKey + i, heroId = friend.Row.Id, worth = friend.Row.Rarity, element = friend.Row.Element, count = 1 },
                countup: false);
        }

        player.heroInven.SetRelationInfo();
    }

    /// <summary>What each piece does at its highest level for a hero of its element, who gets a fifth more of its attack and health.</summary>
    private static IEnumerable<Promise> Equipment()
    {
        foreach (CollectionBookData.Param row in Tables.GetCollectionBookData(CollectionBookData.Equipment))
        {
            Tov_InvenEquipData piece = CampaignKit.Piece(row.id, FirstKey);
            int hero = piece.privateHero > 0 ? piece.privateHero : Company[0];
            piece.element = Tables.GetHeroParam(hero)!.Element;
            Gift[] gifts = GiftsOf(piece);
            yield return Make($"equipment {row.id}", TextOf(gifts), [hero], Give, () => gifts);

            void Give(Tov_UserInfo player)
            {
                player.equipInven.AddItem(piece, countup: false);
                player.heroInven.GetItems().First().equipInvenKey[piece.type] = FirstKey;
            }
        }
    }

    private static Gift[] GiftsOf(Tov_InvenEquipData piece) =>
        [.. piece.option.Select((option, place) => GiftOf(piece, (EquipOption)option, place)).OfType<Gift>()];

    private static Gift? GiftOf(Tov_InvenEquipData piece, EquipOption option, int place)
    {
        if (!UnitNumber.ByOption.TryGetValue(option, out UnitNumber? number))
        {
            return null;
        }

        bool isBase = place < Tov_InvenEquipData.BaseOptions;
        float amount = isBase ? OwnElementFactor * (piece.value[place] + (piece.level * piece.levelPlus[place])) : piece.value[place];

        // Defence is a percentage itself, so its name must say if the amount is a part of the hero's own.
        bool isPart = option is EquipOption.Agility or EquipOption.Cooldown || EquipTexts.OptionName((int)option).StartsWith("Base");
        return new Gift(number, amount, IsPart: isPart);
    }

    /// <summary>What all four lanterns do at each level.</summary>
    private static IEnumerable<Promise> Lanterns()
    {
        for (int level = 0; Tables.GetFlyShipSkillData(type: 0, level)?.level == level; level++)
        {
            int reached = level;
            Gift[] gifts = LanternGifts(level);
            yield return Make($"lanterns {level}", TextOf(gifts), Company, player => Array.Fill(player.skillPoint, reached), () => gifts);
        }
    }

    /// <summary>What a lantern does at a level for the heroes of its element: the sum of what the levels up to it add. All lanterns do the same.</summary>
    private static Gift[] LanternGifts(int level)
    {
        FlyShipSkillData.Param[] rows = [.. Enumerable.Range(0, level + 1).Select(static reached => Tables.GetFlyShipSkillData(type: 0, reached)!)];
        return
        [
            new(UnitNumber.Attack, rows.Where(static row => row.RaisesAttack).Sum(static row => row.value)),
            new(UnitNumber.Health, rows.Where(static row => !row.RaisesAttack).Sum(static row => row.value)),
        ];
    }

    /// <summary>What the arena's upgrades do at each level.</summary>
    private static IEnumerable<Promise> Upgrades()
    {
        foreach (IGrouping<int, PvpUpData.Param> upgrade in Tables.GetPvpUpData().GroupBy(static row => row.id))
        {
            PvpUpData.Param[] rows = [.. upgrade.OrderBy(static row => row.index)];
            for (int level = 1; level <= rows[0].maxlevel; level++)
            {
                yield return Upgrade((ArenaUpgrade)upgrade.Key, rows, level);
            }
        }
    }

    /// <param name="rows">The upgrade's rows in the table. Only drills have several, one for each number that they raise.</param>
    private static Promise Upgrade(ArenaUpgrade upgrade, PvpUpData.Param[] rows, int level)
    {
        string row = $"upgrade {(int)upgrade} level {level}", name = Tov_Language.STR_Data(rows[0].name);
        float value = rows[0].value[level];

        // The levels of all upgrades up to this one, which alone is raised.
        int[] levels = new int[(int)upgrade];
        levels[^1] = level;
        return upgrade switch
        {
            <= ArenaUpgrade.SoldierHealth => new Promise(row, name, () => new SoldierUpgrade(upgrade, levels, value).Fault()),
            ArenaUpgrade.StartCharge => ForHeroes(new Gift(UnitNumber.Charge, value, IsPart: false)),
            ArenaUpgrade.SkillDamage => ForHeroes(new Gift(UnitNumber.SkillDamage, value, IsPart: false)),
            ArenaUpgrade.Leaders => ForHeroes([.. Company.Take((int)value).SelectMany(static hero => LeaderGifts(LeaderSkills(hero)))]),
            _ => ForHeroes([.. Drilled.Zip(rows, (number, drill) => new Gift(number, drill.value[level], Sentence.WhoIn(name)))]),
        };

        Promise ForHeroes(params Gift[] gifts) => Make(row, name, Company, Give, () => gifts);

        void Give(Tov_UserInfo player)
        {
            player.PvpManager.SetUpgrades(levels);

            // Even without a level, "Leaders" gives the squad one leader, whose skills would count as another upgrade's gift.
            if (upgrade != ArenaUpgrade.Leaders)
            {
                player.PvpManager.pvpInfo.leaderSlot = 0;
            }
        }
    }

    /// <summary>The war's cards for heroes. The others act on ships.</summary>
    private static IEnumerable<Promise> Cards()
    {
        for (int id = 1; Tables.GetGuildWarEventData(id) is { } row; id++)
        {
            string text = Tov_Language.STR_Data(row.explain);
            int card = id;
            if (text.Contains("heroes"))
            {
                yield return Make($"card {id}", text, Company, player => player.guildWarManager.myEvent.Add(Tov_GuildWarEvent.From(card)!),
                    () => [Sentence.Read(text, row.value)], Tov_SceneGameType.War);
            }
        }
    }

    /// <summary>The guild's buffs for heroes. The others pay more gold and experience.</summary>
    private static IEnumerable<Promise> Buffs()
    {
        foreach (int buff in Enumerable.Range(1, Enum.GetValues<Tov_GuildBuff.GUILDBUFF>().Length))
        {
            string text = Tov_Language.STR_Data($"guildbuff_{buff}_text");
            if (text.StartsWith("Arena"))
            {
                yield return Make($"guild buff {buff}", text, Company, Give, () => [Sentence.Read(text, value: 0)]);
            }

            void Give(Tov_UserInfo player) =>
                player.guildManager.SetBuff(buff, Wire.WriteTime(Stagecraft.Stage.Current.Clock.Now.AddDays(1)));
        }
    }

    /// <summary>
    /// What helps in the campaign, dungeons, towers, duels and the war, all of it at once: a lantern, a shared element, and
    /// for one hero a piece of equipment and its old friends.
    /// </summary>
    private static IEnumerable<Promise> Modes()
    {
        const int Hero = 1001, Level = 20, Piece = 10404;

        // Three have the hero's element. Without the last of them nobody has the bonus for it. The leader's skills only help herself, since nobody else has her element.
        const int Third = 1003;
        int[] squad = [2016, Hero, 1002, 4002, Third];
        Tov_InvenEquipData piece = CampaignKit.Piece(Piece, FirstKey);
        piece.element = 0;
        Gift[] gifts =
        [
            .. LanternGifts(Level).Select(static gift => gift with { Helps = static hero => hero.nation == Tov_Nation.CHU }),
            new(UnitNumber.Attack, HeroPower.SharedElementBonus), new(UnitNumber.Health, HeroPower.SharedElementBonus),
            .. FriendGiftsOf(Hero),
            .. GiftsOf(piece).Select(static gift => gift with { Helps = static hero => hero.id == Hero }),
        ];
        Tov_SceneGameType[] modes =
            [Tov_SceneGameType.Scenario, Tov_SceneGameType.Week, Tov_SceneGameType.Top, Tov_SceneGameType.PVP, Tov_SceneGameType.War];
        foreach (Tov_SceneGameType mode in modes)
        {
            yield return new Promise($"mode {mode}", "Lanterns, equipment, old friends and a shared element help here too.",
                () => new Bonus(squad, Give, gifts) { Mode = mode, SquadWithout = [.. squad.SkipLast(1)] }.Fault());
        }

        void Give(Tov_UserInfo player)
        {
            player.skillPoint[0] = Level;
            player.equipInven.AddItem(piece, countup: false);
            player.heroInven.GetItems().Single(static hero => hero.heroId == Hero).equipInvenKey[piece.type] = FirstKey;
            GiveFriends(player, Hero);
        }
    }
}
