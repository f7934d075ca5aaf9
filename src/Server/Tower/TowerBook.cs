namespace Hollin.TovRPG.Server;

/// <summary>The player's floors in the five towers: 0 is the Paper tower, 1 Ember, 2 Dawn, 3 Tide and 4 Dusk.</summary>
[Stored("towers")]
internal sealed class TowerBook : IPlayerState
{
    public const int Towers = Tov_TopManager.TowerCount;

    /// <summary>The number of floors in the Paper tower that unlocks the next element tower.</summary>
    public const int FloorsForElement = 5;

    /// <summary>The text of <see cref="MessageKey.NoTowerPlays"/> names this number too.</summary>
    private const int PlaysADay = 2;

    /// <summary>The highest cleared floor of each tower.</summary>
    public int[] floors = new int[Towers];

    /// <summary>The times at which those floors were cleared.</summary>
    public DateTime[] cleared = new DateTime[Towers];

    /// <summary>The plays of today in the Paper tower.</summary>
    public Daily plays = new();

    /// <summary>The plays of today in the element towers, which share them.</summary>
    public Daily elementPlays = new();

    /// <summary>The number of the tower that a request means. Requests count from -1. The request is refused if there is no such tower.</summary>
    public static int FromRequest(int type) =>
        type is >= -1 and < Towers - 1 ? type + 1 : throw Refusal.NotPossible($"there is no tower {type}");

    /// <summary>
    /// Whether a tower is open at a time. Ember and Tide take turns with Dawn and Dusk every week. The weeks are counted over all years, since a year may have 53.
    /// </summary>
    public static bool IsOpen(int tower, DateTime time) => tower == 0 || int.IsOddInteger(Cycles.Number(Cycles.Week, time) + tower);

    /// <summary>Whether the player has unlocked a tower. The element towers follow each other as the player climbs the first one.</summary>
    public bool IsUnlocked(int tower) => floors[0] >= tower * FloorsForElement;

    public Daily PlaysIn(int tower) => tower == 0 ? plays : elementPlays;

    public int PlaysLeft(int tower, Call call) => Math.Max(0, PlaysADay - PlaysIn(tower).Today(call));

    /// <summary>Takes the price of a fight for the next floor: one of the day's plays, or gems in the first tower.</summary>
    /// <returns>The gems that it took.</returns>
    public int PayForFight(int tower, bool withGems, Call call)
    {
        bool hasTowers = call.Get<CampaignBook>().Won >= UnlockStage.Tower;
        if (!hasTowers || !IsUnlocked(tower) || call.Data.GetTopInfoData(tower, floors[tower] + 1) is not { } floor)
        {
            throw Refusal.NotPossible($"tower {tower} has no floor {floors[tower] + 1} to play");
        }

        if (!IsOpen(tower, call.Today))
        {
            throw new Refusal(Tov_NetErrorCode.TOWER_CLOSED, $"tower {tower} is closed this week");
        }

        if (PlaysLeft(tower, call) > 0)
        {
            PlaysIn(tower).Add(1, call);
            return 0;
        }

        if (!withGems || tower != 0)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        call.Get<Bag>().Take(Tov_Property.Gem, floor.gem);
        return floor.gem;
    }

    public void Clear(int tower, Call call)
    {
        floors[tower]++;
        cleared[tower] = call.Now;
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        answer.LastNomalTopFloor = floors[0];
}
