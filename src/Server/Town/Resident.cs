namespace Hollin.TovRPG.Server;

/// <summary>One of the other players, whom the server makes up. They play an hour a day and are as far as that brings them.</summary>
internal sealed class Resident
{
    public int key;
    public string name = "";

    /// <summary>The first day of playing.</summary>
    public DateTime born;

    /// <summary>Everything about a resident that chance decides follows from it.</summary>
    public int seed;

    public int profile;

    /// <summary>How many real players have this one as a friend. Such a resident never leaves the town.</summary>
    public int friends;

    public int Days(Call call) => Math.Max(0, (call.Today - born).Days);

    /// <summary>Some hour of the last day.</summary>
    public DateTime Seen(Call call) => call.Now.AddMinutes(-Dice(0).Next(1, 20 * 60));

    /// <summary>Where the curve of an hour a day stands for this one, with a tenth of luck.</summary>
    public Neighbour.Param Curve(Call call) => call.Table<Neighbour>().At(Days(call) * Variation(1));

    /// <summary>The floor on which a squad of this strength is stopped. The element towers ask for a little less.</summary>
    public int Floor(int tower, Call call)
    {
        const float Element = 0.8f;
        float strength = Curve(call).power * Variation(2 + tower) / 1000 / (tower == 0 ? 1 : Element);
        int floor = 0;
        while (floor < call.Data.MaxFloor(tower) && 4.5f * MathF.Pow(1 + (0.16f * floor), 1.2f) <= strength)
        {
            floor++;
        }

        return floor;
    }

    /// <summary>The score in the arena on a day. It grows a little faster at first, and spreads the residents over all tiers.</summary>
    public int Score(DateTime day)
    {
        const int First = 20, Top = 1900;
        const float Bend = 0.85f;
        float age = Math.Clamp((day.Date - born).Days / (float)Town.Oldest, 0, 1);
        return (int)(float.Lerp(First, Top, MathF.Pow(age, Bend)) * Variation(10));
    }

    /// <summary>A factor of at most a tenth either way that stays with the resident.</summary>
    public float Variation(int what) => 0.9f + (0.2f * Dice(what).NextSingle());

    public Random Dice(int what) => new(HashCode(seed, what));

    /// <summary>The same in every run, unlike the system's.</summary>
    private static int HashCode(int a, int b) => unchecked((a * 397) ^ (b * 7919));
}
