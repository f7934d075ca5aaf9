using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The town behind the lobby, with a landscape that can be dragged, the airship, and the first squad, which strolls about.</summary>
public sealed class Tov_LobbyMainSystem : Component
{
    private const string Package = "lobby", NightLand = "stage-4";

    /// <summary>The seconds in which the airship comes in.</summary>
    private const float ShipTime = 8;

    public Tov_LobbyMapPoint[] unitPoints = [];

    /// <summary>Moves scenery between the ends of the landscape, so that there is always more of it.</summary>
    public Tov_LobbyBackPanel backPanel;

    [State]
    public Animator? shipAnim;

    /// <summary>The heroes who stroll about.</summary>
    [State]
    public List<Tov_Soldier> soldierList = [];

    /// <summary>Whether the heroes have been made.</summary>
    [State]
    public bool loaded;

    /// <summary>The template of a time's landscape in package "lobby". Dawn, day, dusk and night have one each.</summary>
    public static string LandOf(DateTime time) => time.Hour switch
    {
        >= 5 and < 8 => "stage-1",
        >= 8 and < 17 => "stage-2",
        >= 17 and < 20 => "stage-3",
        _ => NightLand,
    };

    public static bool IsNight(DateTime time) => LandOf(time) == NightLand;

    /// <summary>Lets the first squad stroll about. Its heroes stay for the whole visit, even if the player changes the squad meanwhile.</summary>
    public void LoadUnits()
    {
        foreach (Tov_LobbyMapPoint point in unitPoints)
        {
            LoadHero(point);
        }

        loaded = true;
    }

    public void StartShipAnim() => StartRoutine(ShipAnim());

    /// <summary>Lets the airship come in.</summary>
    public IEnumerator<Wait> ShipAnim()
    {
        // The flag starts the clip in which the ship flies in.
        shipAnim?.SetFlag("First", true);
        yield return Wait.Seconds(ShipTime);
        shipAnim?.SetFlag("First", false);
    }

    protected override void OnCreated()
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile(Package, LandOf(Stage.Clock.Now), Node) is { } land)
        {
            shipAnim = land.FindBelow("ship")?.Get<Animator>();

            // The fairground is the scenery that the back panel moves to the end that the view approaches.
            backPanel.nextPanels = land.FindBelow("fair");
        }
    }

    /// <summary>Makes the hero of a point, if the first squad has one in that slot.</summary>
    private void LoadHero(Tov_LobbyMapPoint point)
    {
        if (point.unitType != Tov_LobbyMapPoint.MapUnitType.Hero)
        {
            return;
        }

        point.unitId = Tov_UserInfo.Instance.scenarioHeroSlot.SlotInfo(group: 0, point.index).heroId;
        if (point.unitId > 0 && point.LoadUnit() is { } soldier)
        {
            soldierList.Add(soldier);
        }
    }

    /// <summary>Removes the heroes. Reserved: nothing calls it.</summary>
    public void UnLoadUnits()
    {
        soldierList.ForEach(static soldier => soldier.Node.Destroy());
        soldierList.Clear();
        loaded = false;
    }
}
