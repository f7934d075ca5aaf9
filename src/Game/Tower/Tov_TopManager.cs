namespace Hollin.TovRPG;

/// <summary>The five towers: 0 the normal one, then fire, light, water and dark. Requests and answers count them from -1.</summary>
public sealed class Tov_TopManager
{
    public const int TowerCount = 5;

    /// <summary>The number of the tower that admits heroes of all elements.</summary>
    public const int NormalTower = 0;

    /// <summary>The number of floors that the tower's page has at once.</summary>
    private const int FloorsInView = 5;

    /// <summary>How far the player is in each tower, by the tower's number.</summary>
    public Tov_TowerInfo[] towerInfo = [];

    /// <summary>The plays that are left today: those of the normal tower, and those that the four others share.</summary>
    public int[] playCount = new int[2];

    /// <summary>The floor that the next battle plays.</summary>
    public int playFloor;

    /// <summary>The gems that the present fight has cost, or 0 when it took one of the day's plays.</summary>
    public int gemsPaid;

    /// <summary>Whether the tower's page has yet to show the last victory.</summary>
    public bool clearFloor;

    /// <summary>The number of the chosen tower. Whoever chooses another one isn't shown the last victory any more.</summary>
    public int SelectTowerType
    {
        get;
        set
        {
            clearFloor &= field == value;
            field = value;
        }
    }

    /// <summary>Whether the chosen tower is the normal one. The others admit only heroes of their element.</summary>
    public bool IsNormalTower => SelectTowerType == NormalTower;

    /// <summary>The chosen tower's name, in the player's language.</summary>
    public string TowerName => Tov_Language.STR($"value_Tower_mode_{SelectTowerType}");

    /// <summary>
    /// The element that the chosen tower admits, counted from 0, or -1 for the normal tower. It is also the tower's number in requests and answers.
    /// </summary>
    public int Element => SelectTowerType - 1;

    /// <summary>The squad of the chosen tower.</summary>
    public PlayerSquad Squad => PlayerSquad.Tower(SelectTowerType);

    /// <summary>The price of the next fight in gems, once the day's plays are used up.</summary>
    public int GemPrice => PlayFloorData()?.floorData.gem ?? 0;

    /// <summary>Whether the chosen tower's last floor is cleared.</summary>
    public bool IsAtTop => playFloor > TowerInfo().MaxTowerFloor;

    /// <summary>Makes the towers anew for a player who signs in.</summary>
    public void Init()
    {
        SelectTowerType = NormalTower;
        clearFloor = false;
        towerInfo =
        [
            .. from type in Enumerable.Range(0, TowerCount)
               select new Tov_TowerInfo { towerType = type, MaxTowerFloor = Tov_Data.Instance.MaxFloor(type) },
        ];
        playCount = new int[2];
    }

    /// <summary>How far the player is in the chosen tower.</summary>
    public Tov_TowerInfo TowerInfo() => TowerInfo(SelectTowerType);

    public Tov_TowerInfo TowerInfo(int type) => towerInfo[type];

    /// <summary>Takes over what the server tells of a tower.</summary>
    public void SetInfo(int type, Tov_NetTopInfo.ResultInfo answer)
    {
        playCount[PlaysOf(type)] = answer.ticket;
        SetTowerInfoData(type, answer.floor_tid);
        playFloor = answer.floor_tid + 1;
    }

    /// <summary>Takes over how far the player is, and the floors around it.</summary>
    public void SetTowerInfoData(int type, int floor)
    {
        Tov_TowerInfo tower = towerInfo[type];
        tower.floor = floor;
        tower.playCount = playCount[PlaysOf(type)];

        // The view begins one floor below the last cleared one. If that is floor 7, it begins with floor 6, which the table has at place 5: it counts from 0.
        int lowest = Math.Max(floor - 2, 0);
        tower.floorData =
        [
            .. from row in Tov_Data.Instance.GetTopInfoData(type, lowest, FloorsInView)
               select new Tov_TopFloorData { floor = row.floor, floorData = row, isClear = row.floor < floor },
        ];
    }

    /// <summary>The floor that the next battle plays, or null at the top.</summary>
    public Tov_TopFloorData? PlayFloorData() => FloorData(playFloor);

    /// <summary>A floor of the chosen tower, or null if it isn't in view.</summary>
    public Tov_TopFloorData? FloorData(int floor) => TowerInfo().floorData.Find(data => data.floor == floor);

    /// <summary>The place in <see cref="playCount"/> of a tower's plays: the normal tower has its own, and those of the elements share theirs.</summary>
    private static int PlaysOf(int type) => type == NormalTower ? 0 : 1;
}

/// <summary>One of the towers, and how far the player is in it.</summary>
public sealed class Tov_TowerInfo
{
    /// <summary>The highest cleared floor, or 0.</summary>
    public int floor;

    /// <summary>The number of the tower's floors.</summary>
    public int MaxTowerFloor;

    /// <summary>The plays that were left today when the server last told of this tower. <see cref="Tov_TopManager.playCount"/> has them too.</summary>
    public int playCount;

    /// <summary>The tower's number. Reserved: nothing reads it.</summary>
    public int towerType;

    /// <summary>The floors around the player.</summary>
    public List<Tov_TopFloorData> floorData = [];
}

/// <summary>A floor of a tower, with its row of the table.</summary>
public sealed class Tov_TopFloorData
{
    /// <summary>The floor's number, counted from 1.</summary>
    public int floor;

    /// <summary>The floor's row of the table.</summary>
    public TopInfo.Param floorData;

    /// <summary>Whether the floor lies below the one that was cleared last. Reserved: nothing reads it.</summary>
    public bool isClear;
}
