namespace Hollin.TovRPG;

// Tables that only the server reads, in package "server": chances, weights, and rewards that players learn of when they get them.

/// <summary>How much the extra options of equipment do. Each new piece gets a little more or less, by chance.</summary>
public sealed class OptionValue : StaticTable<OptionValue.Param>
{
    public sealed class Param
    {
        [RowOf<TreasureOption>]
        public int id;

        /// <summary>The values by the piece's grade, which counts from 0.</summary>
        public float[] value = [];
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

/// <summary>What a new account has. Each row is a hero, or an item with its count.</summary>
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

/// <summary>What a season of the arena brings to each tier, beside the gems of <see cref="PvpTierInfo"/>.</summary>
public sealed class TierReward : StaticTable<TierReward.Param>
{
    public sealed class Param
    {
        /// <summary>The tier, from 1.</summary>
        public int id;

        /// <summary>Fame, which pays for the formation's upgrades.</summary>
        public int points;

        public int elixir;

        /// <summary>A box of heroes or equipment; 0 for none.</summary>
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
        /// <summary>Nothing reads it.</summary>
        public int step;

        /// <summary>The score from which the step is paid, in hundredths of a point, as scores are sent.</summary>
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
        /// <summary>The card or the find.</summary>
        public int id;

        /// <summary>The weight in the draw: a row with twice the weight comes twice as often.</summary>
        public float weight;
    }
}

/// <summary>
/// How far a player is who has played an hour a day: a row for each chapter, and a last one for those who play on after them. The server's made-up players,
/// the residents, progress by this curve.
/// </summary>
public sealed class ProgressCurve : StaticTable<ProgressCurve.Param>
{
    /// <summary>How far a player is on a day. Some numbers are worked out between two rows, the others are those of the earlier row.</summary>
    public Param At(float day)
    {
        List<Param> steps = Rows();
        int next = steps.FindIndex(step => step.day > day);
        if (next <= 0)
        {
            // The day comes before all rows, or after them.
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
        /// <summary>How many chapters are cleared.</summary>
        public int chapter;

        /// <summary>The day on which a player is so far, counted from the first day of playing.</summary>
        public float day;

        /// <summary>The mean level of the squad's heroes, from 1.</summary>
        public int heroLevel;

        /// <summary>Their mean grade, from 0.</summary>
        public int grade;

        /// <summary>Their mean rarity, from 0.</summary>
        public float worth;

        /// <summary>The mean grade of the equipment that they wear, from 0.</summary>
        public float equipment;

        /// <summary>The level of the airship's lanterns.</summary>
        public int airship;

        /// <summary>The player's level, from 1.</summary>
        public int level;

        /// <summary>The squad's battle points.</summary>
        public int power;

        /// <summary>The number of stages won.</summary>
        public int stages;

        /// <summary>What the player has in hand before spending the day's income. Of materials it is the number of each kind.</summary>
        public int gold, elixir, gems, materials;
    }
}
