using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Where somebody strolls in the town: a sprite on the same object is as wide as the walk.</summary>
public sealed class Tov_LobbyMapPoint : Component
{
    private const float Size = 0.7f;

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

    /// <summary>Place in the first squad.</summary>
    public int index;

    /// <summary>The unit's drawing order, which it keeps wherever it walks.</summary>
    public int sortingOrder;

    [State]
    public int unitId;

    public Tov_Soldier? LoadUnit()
    {
        string package = unitType is >= MapUnitType.Sword and <= MapUnitType.Special ? "soldier" : "hero";
        if (Tov_AssetLoader.Instance.InstantiateFromFile(package, unitId.ToString(CultureInfo.InvariantCulture), Node.Parent) is not { } unit
            || unit.Get<Tov_Soldier>() is not { } soldier)
        {
            Log.Error("object not found!!");
            return null;
        }

        unit.Position = Node.Position;
        unit.LocalScale *= Size;
        Stroll(soldier);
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
