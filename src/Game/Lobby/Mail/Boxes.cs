namespace Hollin.TovRPG;

/// <summary>The item ids of gifts that are opened instead of taken. They must agree with the server's table of box contents.</summary>
public static class Boxes
{
    private const int HeroesInLargeBox = 5;

    public static bool IsBox(Tov_Property item) => (int)item is (>= 5 and <= 7) or (>= 16 and <= 19) or (>= 200 and <= 209) or (>= 215 and < (int)Tov_Property.ClearTicket);

    /// <summary>How many heroes come out of one box; 0 for a box of anything else.</summary>
    public static int HeroesIn(Tov_Property box) => (int)box switch
    {
        5 => HeroesInLargeBox,
        6 or (>= 200 and <= 204) or (>= 215 and <= 219) or (>= 221 and <= 224) or (>= 239 and <= 259) => 1,
        _ => 0,
    };
}
