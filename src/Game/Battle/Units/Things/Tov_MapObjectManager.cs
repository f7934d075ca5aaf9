using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The wares on the map.</summary>
public sealed class Tov_MapObjectManager : kISingleton<Tov_MapObjectManager>
{
    /// <summary>The objects of the wares.</summary>
    [State]
    public List<Node> mapObject = [];

    /// <summary>Makes the ware of a point, with what the chosen chapter lets it drop.</summary>
    public Node? Make(Tov_MapWarePoint point, Node root)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile("ingameitem", $"{point.unitId}") is not { } ware)
        {
            return null;
        }

        ware.Position = point.Node.Position;
        ware.Layer = BattleLayers.Ware;
        ware.Parent = root;
        if (ware.Get<Tov_Ware>() is { } content)
        {
            content.breakable = true;
            content.health = point.health;
            content.SetData(point.unitId, Tov_UserInfo.Instance.scenarioManager.CurSelectChapter);
        }

        AddObject(ware);
        return ware;
    }

    public void AddObject(Node added) => mapObject.Add(added);

    /// <summary>Removes a ware from the map.</summary>
    public void RemoveObject(Node removed)
    {
        removed.Destroy();
        mapObject.Remove(removed);
    }

    public void RemoveAll()
    {
        foreach (Node thing in mapObject)
        {
            thing.Destroy();
        }

        mapObject.Clear();
    }

    /// <summary>Lets every ware check whether the pointer is on it.</summary>
    public void TouchObjectCheck()
    {
        if (Stage.Clock.Delta == 0 || Stage.Input.IsOnWidget)
        {
            return;
        }

        foreach (Tov_Ware ware in GetWares())
        {
            ware.TouchObjectCheck();
        }
    }

    /// <summary>The wares that stand on the map.</summary>
    public Tov_Ware[] GetWares()
    {
        IEnumerable<Node> present = mapObject.Where(static node => node.Exists());
        return [.. present.Select(static node => node.Get<Tov_Ware>()).OfType<Tov_Ware>()];
    }
}
