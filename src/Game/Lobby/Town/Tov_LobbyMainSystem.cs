using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The town behind the lobby: a landscape to drag, the airship above it, and the first squad, which strolls about.</summary>
public sealed class Tov_LobbyMainSystem : Component
{
    private const string Package = "lobby", NightLand = "stage-4";
    private const float ShipTime = 8;

    public Tov_LobbyMapPoint[] unitPoints = [];

    /// <summary>Moves between the ends of the landscape, so that there is always more of it.</summary>
    public Tov_LobbyBackPanel backPanel;

    [State]
    public Animator? shipAnim;

    [State]
    public List<Tov_Soldier> soldierList = [];

    [State]
    public bool loaded;

    /// <summary>The landscape of an hour, in package "lobby": dawn, day, dusk and night have their own.</summary>
    public static string LandOf(DateTime time) => time.Hour switch
    {
        >= 5 and < 8 => "stage-1",
        >= 8 and < 17 => "stage-2",
        >= 17 and < 20 => "stage-3",
        _ => NightLand,
    };

    public static bool IsNight(DateTime time) => LandOf(time) == NightLand;

    public void LoadUnits()
    {
        foreach (Tov_LobbyMapPoint point in unitPoints)
        {
            LoadHero(point);
        }

        loaded = true;
    }

    /// <summary>Nothing calls it at present.</summary>
    public void UnLoadUnits()
    {
        soldierList.ForEach(static soldier => soldier.Node.Destroy());
        soldierList.Clear();
        loaded = false;
    }

    public void StartShipAnim() => StartRoutine(ShipAnim());

    /// <summary>Lets the airship come in.</summary>
    public IEnumerator<Wait> ShipAnim()
    {
        shipAnim?.SetFlag("First", true);
        yield return Wait.Seconds(ShipTime);
        shipAnim?.SetFlag("First", false);
    }

    protected override void OnCreated()
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile(Package, LandOf(Stage.Clock.Now), Node) is { } land)
        {
            shipAnim = land.FindBelow("ship")?.Get<Animator>();
            backPanel.nextPanels = land.FindBelow("fair");
        }
    }

    private void LoadHero(Tov_LobbyMapPoint point)
    {
        if (point.unitType != Tov_LobbyMapPoint.MapUnitType.Hero
            || Tov_UserInfo.Instance.scenarioHeroSlot.SlotInfo(0, point.index).heroId is not (> 0 and var hero))
        {
            return;
        }

        point.unitId = hero;
        if (point.LoadUnit() is { } soldier)
        {
            soldierList.Add(soldier);
        }
    }
}
