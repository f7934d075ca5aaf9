namespace Hollin.TovRPG.Server;

/// <summary>Gives an account what a test or a gallery page needs, for nothing.</summary>
internal static class AccountGifts
{
    /// <summary>Adds gold, gems, tickets, items or anything else that a player can win.</summary>
    public static void Give(this Call call, Tov_Property item, int count) => Rewards.Give(item, count, call);

    /// <summary>Sets how much of a currency or an item is in the bag, for instance to 0 for "can't afford".</summary>
    public static void SetAmount(this Call call, Tov_Property item, int count) => call.Get<Bag>().counts[(int)item] = count;

    /// <summary>Makes a new account one that has finished the main guide, with the guide's hero but without its letter.</summary>
    public static void SkipTutorial(this Call call)
    {
        PlayerProgress progress = call.Get<PlayerProgress>();
        progress.SetTutorial((int)TutorialType.End);
        progress.hasTutorialReward = true;
        TutorialGifts.BringHero(call);
    }

    /// <summary>Adds a hero with the lowest grade that allows the level.</summary>
    /// <param name="level">Counted from 1, as players see it.</param>
    public static HeroCopy GiveHero(this Call call, int heroId, int level = 1)
    {
        HeroCopy copy = call.Get<HeroBook>().Add(heroId);
        var growth = HeroGrowth.AtLevel(HeroBook.WorthOf(copy, call), level - 1);
        copy.level = growth.Level;
        copy.exp = growth.Exp;
        copy.grade = growth.Grade;
        copy.overpower = growth.Overpower;
        copy.isNew = false;
        return copy;
    }

    /// <summary>Adds a random piece of equipment that any hero can wear.</summary>
    /// <param name="grade">Counted from 0.</param>
    /// <param name="type">1 weapon, 2 armour, 3 helmet, 4 ring.</param>
    /// <param name="wearer">The hero who wears it; null for nobody.</param>
    public static UserEquipData GiveEquipment(this Call call, int grade, int type, HeroCopy? wearer = null)
    {
        TreasureData.Param[] rows = [.. RandomRewards.Pieces(grade, type, call).Where(static row => row.hero == 0)];
        return call.GivePiece(rows[call.Random.Next(rows.Length)].id, wearer);
    }

    /// <summary>Adds the piece of equipment that has this id in the table.</summary>
    public static UserEquipData GivePiece(this Call call, int equipId, HeroCopy? wearer = null)
    {
        UserEquipData piece = call.Get<EquipBook>().Add(RandomRewards.Roll(call.Data.GetTreasureData(equipId)!, call));
        piece.is_slot = wearer?.key ?? 0;
        piece.is_new = 0;
        return piece;
    }

    /// <summary>Makes both inventories as large as they get, and fills them with heroes and unworn pieces of all ranks but the highest.</summary>
    public static void FillInventories(this Call call)
    {
        const int Ranks = 5;
        HeroBook heroes = call.Get<HeroBook>();
        heroes.room = InventoryCapacity.Largest(InventoryExpansion.Heroes, heroes.room, call);
        while (heroes.list.Count < heroes.room)
        {
            RandomRewards.GiveHero(heroes.list.Count % Ranks, RandomRewards.AnyElement, call);
        }

        EquipBook pieces = call.Get<EquipBook>();
        pieces.room = InventoryCapacity.Largest(InventoryExpansion.Equipment, pieces.room, call);
        while (pieces.list.Count < pieces.room)
        {
            RandomRewards.GivePiece(pieces.list.Count % Ranks, RandomRewards.AnyType, call);
        }
    }

    /// <summary>Gives another mode the heroes of the campaign's first squad.</summary>
    /// <param name="squad">The mode's <see cref="SquadNumber"/>.</param>
    public static void CopyCampaignSquad(this Call call, int squad)
    {
        SquadBook squads = call.Get<SquadBook>();
        squads.Set(squad, [.. squads.Of(SquadNumber.Campaign1)], call);
    }

    /// <summary>Has the account clear floors of a tower, and gives that tower a squad of five new heroes whom it admits.</summary>
    /// <param name="tower">0 the first one, then those of fire, light, water and dark.</param>
    /// <param name="floors">How many floors are cleared.</param>
    /// <param name="heroLevel">The level of the new heroes, from 1.</param>
    public static void JoinTower(this Call call, int tower = 0, int floors = 0, int heroLevel = 60)
    {
        const int HighestRarity = 3;
        TowerBook book = call.Get<TowerBook>();

        // The other towers are unlocked by floors of the first one.
        book.floors[0] = Math.Max(book.floors[0], tower * TowerBook.FloorsForElement);
        book.floors[tower] = floors;
        book.cleared[tower] = call.Now;
        IEnumerable<int> heroes = call.Data.GetCollectionBookData(CollectionBookData.Heroes)
            .Where(row => row.worth <= HighestRarity && (tower == 0 || call.Data.GetHeroParam(row.id)!.nation == tower))
            .OrderByDescending(static row => row.worth).Select(static row => row.id).Take(SquadRules.Size);
        call.Get<SquadBook>().Set(SquadNumber.Tower + tower, [.. heroes.Select(id => call.GiveHero(id, heroLevel).key)], call);
    }

    /// <summary>Brings the first chapter's expedition back, sends the second one's half way, and has the third one's ready to leave.</summary>
    public static void SendExpeditions(this Call call)
    {
        Expeditions expeditions = call.Get<Expeditions>();
        Expedition Choose(int chapter, params int[] heroes) =>
            expeditions.Choose(chapter, [.. heroes.Select(hero => call.GiveHero(hero, level: 12).key)], call);

        // The second chapter and the third one admit only some heroes. These suit them.
        foreach (Expedition expedition in new[] { Choose(chapter: 1, 2003, 3004, 4005), Choose(chapter: 2, 1002, 1003, 1004) })
        {
            // Chapter 1 gets the shortest trip (type 1) of one hour, and chapter 2 the medium one (type 2) of four.
            // Two hours less bring the first one back, and the second one half way.
            expeditions.Send(expedition, type: expedition.chapter, call);
            expedition.end -= TimeSpan.FromHours(2);
        }

        Choose(chapter: 3, 3001, 3002, 3003);
    }

    /// <summary>Sends the account a letter with something in it.</summary>
    public static void GiveLetter(this Call call, Tov_Property item, int count, MailKind kind = MailKind.Goods) =>
        call.Get<Mailbox>().Send("letter_attendance", item, count, call, kind);

    /// <summary>Makes friends of some residents. None of them has had today's heart.</summary>
    public static void GiveFriends(this Call call, int count)
    {
        Friends friends = call.Get<Friends>();
        foreach (Resident resident in Town.UpToDate(call).residents.Take(count))
        {
            friends.Add(resident.key, call);
        }
    }
}
