namespace Hollin.TovRPG.Server;

/// <summary>Which heroes and which pieces of equipment a player gets by chance. Within a rarity all are equally likely.</summary>
internal static class RandomRewards
{
    /// <summary>The type of equipment that stands for all of them: weapon, armour, helmet and ring.</summary>
    public const int AnyType = 0;

    /// <summary>Stands for all elements.</summary>
    public const int AnyElement = 0;

    /// <summary>The extra options of a piece roll between these parts of their value.</summary>
    private const float LeastOption = 0.8f;
    private const float MostOption = 1.2f;

    /// <summary>Draws one of several outcomes, and gives its place in the list.</summary>
    /// <param name="weights">How likely each is, compared with the others.</param>
    public static int Pick(IReadOnlyList<float> weights, Random random)
    {
        float left = random.NextSingle() * weights.Sum();
        int pick = 0;
        while (pick < weights.Count - 1 && left >= weights[pick])
        {
            left -= weights[pick];
            pick++;
        }

        // Rounding may lead to an outcome that has no weight. The nearest one before it that can come is taken instead.
        while (pick > 0 && weights[pick] <= 0)
        {
            pick--;
        }

        return pick;
    }

    /// <summary>Gives the player a hero.</summary>
    /// <param name="worth">The rarity, from 0.</param>
    /// <param name="element">From 1, or <see cref="AnyElement"/>.</param>
    /// <param name="except">The ids of heroes who don't come.</param>
    public static HeroCopy GiveHero(int worth, int element, Call call, params IReadOnlyCollection<int> except)
    {
        CollectionBookData.Param[] heroes = [.. call.Data.GetCollectionBookData(CollectionBookData.Heroes).Where(row =>
            row.worth == worth && (element == AnyElement || call.Data.GetHeroParam(row.id)?.nation == element) && !except.Contains(row.id))];
        if (heroes.Length == 0)
        {
            throw new InvalidDataException($"There is no hero of rarity {worth} and element {element}.");
        }

        HeroCopy copy = call.Get<HeroBook>().Add(heroes[call.Random.Next(heroes.Length)].id);

        // Without room the request is refused, which takes the hero away again.
        call.Get<HeroBook>().RequireRoom();
        if (worth >= HeroBook.TopWorth)
        {
            call.Count(MissionEvent.TopHeroGot);
        }

        return copy;
    }

    /// <summary>Gives the player a piece of equipment.</summary>
    /// <param name="grade">From 0.</param>
    /// <param name="type">Weapon, armour, helmet, ring, from 1, or <see cref="AnyType"/>.</param>
    public static UserEquipData GivePiece(int grade, int type, Call call)
    {
        TreasureData.Param[] pieces = [.. Pieces(grade, type, call)];
        if (pieces.Length == 0)
        {
            throw new InvalidDataException($"There is no equipment of grade {grade} and type {type}.");
        }

        EquipBook book = call.Get<EquipBook>();
        UserEquipData made = book.Add(Roll(pieces[call.Random.Next(pieces.Length)], call));
        book.RequireRoom();
        if (grade >= EquipBook.TopGrade)
        {
            call.Count(MissionEvent.TopEquipmentGot);
        }

        return made;
    }

    /// <summary>All pieces of a grade and a type that chance can bring.</summary>
    public static IEnumerable<TreasureData.Param> Pieces(int grade, int type, Call call) => call.Data.GetCollectionBookData(CollectionBookData.Equipment)
        .Where(row => row.worth == grade)
        .Select(row => call.Data.GetTreasureData(row.id))
        .OfType<TreasureData.Param>()
        .Where(row => type == AnyType || row.type == type);

    /// <summary>Makes a piece with a random element, which counts from 0, and random values for its extra options.</summary>
    /// <param name="dice">A resident's own random numbers, with which the piece is the same every time.</param>
    public static UserEquipData Roll(TreasureData.Param piece, Call call, Random? dice = null)
    {
        dice ??= call.Random;
        float[] extras = [.. Enumerable.Range(Tov_InvenEquipData.BaseOptions, Tov_InvenEquipData.ExtraOptions).Select(place => Option(piece, place, dice, call))];
        return new UserEquipData
        {
            user_key = call.UserKey,
            equip_tid = piece.id,
            element = dice.Next(HeroBook.Elements),
            option_basic = piece.defaultvalue.ElementAtOrDefault(0),
            option_basic2 = piece.defaultvalue.ElementAtOrDefault(1),
            option_01 = extras[0],
            option_02 = extras[1],
            option_03 = extras[2],
            option_04 = extras[3],
            option_05 = extras[4],
            is_new = 1,
        };
    }

    private static float Option(TreasureData.Param piece, int place, Random dice, Call call)
    {
        int option = piece.option.ElementAtOrDefault(place);
        float value = call.Table<OptionValue>().Rows().Find(row => row.id == option)?.value.ElementAtOrDefault(piece.grade) ?? 0;
        float rolled = value * (LeastOption + (dice.NextSingle() * (MostOption - LeastOption)));

        // The value has no more digits than players see, so that the sums on a hero's page are right. A share such as 0.1234 shows as 12.34 %. Small numbers
        // such as the knock-back resistance show two decimals, and attack and health are whole.
        bool isShare = call.Data.GetTreasureOption(option)?.vaue != 0;
        int decimalsOfNumber = value < 1 ? 2 : 0;
        return MathF.Round(rolled, isShare ? 4 : decimalsOfNumber);
    }
}
