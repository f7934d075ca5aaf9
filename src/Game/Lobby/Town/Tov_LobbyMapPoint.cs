using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place in the town where somebody strolls. The walk is as wide as the sprite on the same object.</summary>
public sealed class Tov_LobbyMapPoint : Component
{
    /// <summary>The scale of units in the town.</summary>
    private const float Size = 0.7f;

    /// <summary>Who strolls here. The town has only heroes.</summary>
    public enum MapUnitType
    {
        Hero = 0,
        Sword = 1,
        Spear = 2,
        Arrow = 3,
        Special = 4,
        Friend = 5,
        Guild = 6,
        Manager = 7,
    }

    public MapUnitType unitType;

    /// <summary>The hero's slot in the first squad, counted from 0.</summary>
    public int index;

    /// <summary>The unit's drawing order, which it keeps wherever it walks.</summary>
    public int sortingOrder;

    /// <summary>The id of the hero or the soldier.</summary>
    [State]
    public int unitId;

    /// <summary>Makes the unit and lets it stroll about. Returns null if there is no such unit.</summary>
    public Tov_Soldier? LoadUnit()
    {
        bool isSoldier = unitType is MapUnitType.Sword or MapUnitType.Spear or MapUnitType.Arrow or MapUnitType.Special;
        string package = isSoldier ? "soldier" : "hero";
        string template = unitId.ToString(CultureInfo.InvariantCulture);
        Node? unit = Tov_AssetLoader.Instance.InstantiateFromFile(package, template, Node.Parent);
        if (unit?.Get<Tov_Soldier>() is not { } soldier)
        {
            // The asset loader has logged which template is missing.
            Log.Error("object not found!!");
            return null;
        }

        unit.Position = Node.Position;
        unit.LocalScale *= Size;
        Stroll(soldier);

        // On the field a unit's place decides what it covers. In the town its order stays.
        unit.GetBelow<Tov_ObjectSorting>()?.Destroy();
        unit.Add<Tov_ObjectSorting_Val>().Height = sortingOrder;
        soldier.UnitUIManager?.HideSelectCircle();
        return soldier;
    }

    private void Stroll(Tov_Soldier soldier)
    {
        soldier.Get<Tov_Fsm>()?.Destroy();
        Tov_Fsm_Lobby machine = soldier.Node.Add<Tov_Fsm_Lobby>();
        machine.point = Node;
        machine.Init();
        machine.SetCurState("move");
        soldier.sfsm = machine;
    }
}
