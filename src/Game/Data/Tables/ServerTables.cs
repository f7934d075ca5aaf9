namespace Hollin.TovRPG;

// What only the server reads: chances, weights, and rewards that players learn of when they get them. Package "server".

/// <summary>Combining five heroes (sheet 0) or pieces (1) of one rarity.</summary>
public sealed class CombineChance : StaticTable<CombineChance.Param>
{
    public sealed class Param
    {
        public int worth;

        /// <summary>The rarity that may come out instead.</summary>
        public int better;
        public float chance;
    }
}

/// <summary>Extra options of equipment, by grade; a piece rolls between 0.8 and 1.2 of the value.</summary>
public sealed class OptionValue : StaticTable<OptionValue.Param>
{
    public sealed class Param
    {
        [RowOf<TreasureOption>]
        public int id;

        public float[] value = [];
    }
}

/// <summary>How many of each reward an expedition brings; the items stand in <see cref="ExploreData"/>.</summary>
public sealed class ExploreReward : StaticTable<ExploreReward.Param>
{
    public sealed class Param
    {
        public int chapter;
        public int type;
        public int[] rewardCount = [];
    }
}

/// <summary>Present for the first victory; the row's position is the stage, from 0.</summary>
public sealed class FirstClear : StaticTable<FirstClear.Param>
{
    public sealed class Param
    {
        [RowOf<ItemData>]
        public int itemId;

        public int count;
    }
}

/// <summary>With what an account begins: a hero, or so many of an item.</summary>
public sealed class StartGift : StaticTable<StartGift.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int heroId;

        [RowOf<ItemData>]
        public int itemId;

        public int count;
    }
}

/// <summary>Codes that players may type in, each once.</summary>
public sealed class Coupon : StaticTable<Coupon.Param>
{
    public sealed class Param
    {
        public string code = "";

        [RowOf<ItemData>]
        public int itemId;

        public int count;
    }
}

/// <summary>After how many days goods with a limit can be bought again.</summary>
public sealed class ShopRenewal : StaticTable<ShopRenewal.Param>
{
    /// <summary>The guild shop; the others are numbered as their sheets.</summary>
    public const int GuildShop = 4;

    public const int EventGoods = 5;

    public sealed class Param
    {
        public int shop;
        public int id;
        public int days;
    }
}

/// <summary>What a season of the arena brings to each tier, beside the gems of <see cref="PvpTierInfo"/>.</summary>
public sealed class TierReward : StaticTable<TierReward.Param>
{
    public sealed class Param
    {
        public int id;
        public int points;
        public int elixir;

        [RowOf<ItemData>]
        public int box;
    }
}

/// <summary>Guild coins for a day's visit, by the guild's level.</summary>
public sealed class GuildAttendance : StaticTable<GuildAttendance.Param>
{
    public sealed class Param
    {
        public int level;
        public int coins;
    }
}

/// <summary>Rewards of a guild raid; a score pays its highest step.</summary>
public sealed class RaidReward : StaticTable<RaidReward.Param>
{
    public sealed class Param
    {
        public int step;

        /// <summary>In hundredths, as it is sent.</summary>
        public int score;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}

/// <summary>How often cards (sheet 0) and finds (1) turn up on the war map.</summary>
public sealed class WarWeight : StaticTable<WarWeight.Param>
{
    public sealed class Param
    {
        public int id;
        public float weight;
    }
}

/// <summary>How far a player is who has played an hour a day; the other players of the local server live on this curve.</summary>
public sealed class Neighbour : StaticTable<Neighbour.Param>
{
    /// <summary>Where the curve stands on a day, between two of its rows.</summary>
    public Param At(float day)
    {
        List<Param> steps = Rows(0);
        int next = steps.FindIndex(step => step.day > day);
        if (next <= 0)
        {
            return next == 0 ? steps[0] : steps[^1];
        }

        Param from = steps[next - 1];
        Param to = steps[next];
        float share = (day - from.day) / (to.day - from.day);
        int Between(int low, int high) => (int)MathF.Round(low + ((high - low) * share));
        return new Param
        {
            chapter = from.chapter,
            day = day,
            stages = Between(from.stages, to.stages),
            heroLevel = Between(from.heroLevel, to.heroLevel),
            grade = from.grade,
            worth = from.worth,
            equipment = from.equipment,
            airship = Between(from.airship, to.airship),
            level = Between(from.level, to.level),
            power = Between(from.power, to.power),
            gold = from.gold,
            elixir = from.elixir,
            gems = from.gems,
            materials = from.materials,
        };
    }

    public sealed class Param
    {
        /// <summary>Cleared chapters, and the day on which that happens.</summary>
        public int chapter;
        public float day;

        /// <summary>Means of the squad; rarity and equipment from 0.</summary>
        public int heroLevel;
        public int grade;
        public float worth;
        public float equipment;

        /// <summary>Level of the airship's lanterns.</summary>
        public int airship;
        public int level;
        public int power;

        /// <summary>The stages won.</summary>
        public int stages;

        /// <summary>What the player has in hand before spending the day's income. Materials count for each kind.</summary>
        public int gold, elixir, gems, materials;
    }
}
