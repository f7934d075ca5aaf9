namespace Stagecraft;

/// <summary>An object of the stage: a named place in a tree that carries components. Outside a stage it is part of a template.</summary>
public sealed partial class Node
{
    private bool activeSelf = true;
    private int layer;

    public Node(string name) => Name = name;

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>The number of the collision layer: see <see cref="Layers"/>.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer != value)
            {
                layer = value;
                if (Stage != null)
                {
                    // So the physics notices that it must sort its colliders anew.
                    Stage.LayerChanges++;
                }
            }
        }
    }

    /// <summary>The stage on which the node lives, or null for a template's node.</summary>
    public Stage? Stage { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Whether the node stays when the scene changes. It counts only for roots.</summary>
    public bool SurvivesScenes { get; set; }

    /// <summary>Whether the node itself is switched on. <see cref="IsActive"/> says whether its parents are too.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Whether the node and all its parents are active.</summary>
    public bool IsActive { get; private set; }

    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed)
        {
            return;
        }

        activeSelf = active;
        RefreshActivity();
    }

    /// <summary>Wakes the components of the node and of all below it, or puts them to sleep, if a switch or another parent has changed that.</summary>
    internal void RefreshActivity()
    {
        bool now = activeSelf && Stage != null && (parent == null || parent.IsActive);
        if (now == IsActive)
        {
            return;
        }

        IsActive = now;

        // The node's own components come before those of the children.
        if (now)
        {
            CallEach(components, static component => component.Wake());
        }
        else
        {
            CallEach(components, static component => component.FallAsleep());
        }

        CallEach(children, static child => child.RefreshActivity());
    }

    /// <summary>
    /// Does something to each entry of a list that may change meanwhile, as when a component destroys its own node. The list then begins anew, so a second call
    /// on the same entry must do no harm.
    /// </summary>
    private static void CallEach<T>(List<T> list, Action<T> call)
        where T : class
    {
        int i = 0;
        while (i < list.Count)
        {
            T entry = list[i];
            call(entry);
            bool isInPlace = i < list.Count && list[i] == entry;
            i = isInPlace ? i + 1 : 0;
        }
    }

    /// <summary>Ends the node with everything below it. From now on it counts as absent.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
        {
            return;
        }

        Siblings?.Remove(this);
        activeSelf = false;
        RefreshActivity();
        End();
    }

    private void End()
    {
        IsDestroyed = true;
        foreach (Component component in components.ToArray())
        {
            component.End();
        }

        foreach (Node child in children.ToArray())
        {
            child.End();
        }
    }

    /// <summary>Takes a tree that was built outside onto the stage. Its components wake with the next <see cref="RefreshActivity"/>.</summary>
    internal void EnterStage(Stage stage)
    {
        Stage = stage;
        foreach (Node child in children)
        {
            child.EnterStage(stage);
        }
    }

    internal void BecomeRoot(Stage stage)
    {
        stage.RootList.Add(this);
        EnterStage(stage);
        RefreshActivity();
    }
}
