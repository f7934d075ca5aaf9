using System.Numerics;

namespace Stagecraft;

/// <summary>An object of the stage: a named place in a tree that carries components. Outside a stage it is part of a template.</summary>
public sealed class Node
{
    private readonly List<Node> children = [];
    private readonly List<Component> components = [];
    private Node? parent;
    private bool activeSelf = true;
    private Vector2 localPosition;
    private Vector3 localRotation;
    private Vector2 localScale = Vector2.One;
    private Matrix3x2 world = Matrix3x2.Identity;
    private bool worldDirty = true;
    private int layer;

    public Node(string name = "Node") => Name = name;

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>Number of the collision layer; the sides of a battle are layers too.</summary>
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
                    Stage.LayerChanges++;
                }
            }
        }
    }

    /// <summary>The stage on which the node lives, or null for a template's node.</summary>
    public Stage? Stage { get; private set; }

    /// <summary>The rectangle of a widget, or null for an object of the world.</summary>
    public Place? Place { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Survives scene changes; looked at on roots only.</summary>
    public bool SurvivesScenes { get; set; }

    public IReadOnlyList<Node> Children => children;

    public IReadOnlyList<Component> Components => components;

    public Node Root => parent == null ? this : parent.Root;

    // Activity

    /// <summary>The node's own switch; see <see cref="IsActive"/> for what counts.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Active, with all parents.</summary>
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

    internal void RefreshActivity()
    {
        bool now = activeSelf && Stage != null && (parent == null || parent.IsActive);
        if (now == IsActive)
        {
            return;
        }

        IsActive = now;
        if (now)
        {
            // Components wake before those of the children; either may change the lists.
            for (int i = 0; i < components.Count; i++)
            {
                components[i].Wake();
            }

            for (int i = 0; i < children.Count && IsActive; i++)
            {
                children[i].RefreshActivity();
            }
        }
        else
        {
            for (int i = 0; i < components.Count; i++)
            {
                components[i].FallAsleep();
            }

            for (int i = 0; i < children.Count; i++)
            {
                children[i].RefreshActivity();
            }
        }
    }

    // Tree

    public Node? Parent
    {
        get => parent;
        set => SetParent(value, keepWorld: true);
    }

    /// <summary>Moves the node under another parent (null: to the roots), keeping its place in the world or its local one.</summary>
    public void SetParent(Node? value, bool keepWorld)
    {
        if (parent == value || IsDestroyed)
        {
            return;
        }

        for (Node? above = value; above != null; above = above.parent)
        {
            if (above == this)
            {
                throw new InvalidOperationException($"{Path} can't hang under its own child {value!.Path}.");
            }
        }

        (Vector2 position, Vector3 rotation, Vector2 scale) = keepWorld ? (Position, Rotation, Scale) : default;
        if (parent != null)
        {
            parent.children.Remove(this);
        }
        else
        {
            Stage?.RootList.Remove(this);
        }

        parent = value;
        if (value != null)
        {
            value.children.Add(this);
        }
        else
        {
            Stage?.RootList.Add(this);
        }

        Touch();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            Vector2 above = value?.Scale ?? Vector2.One;
            LocalScale = new Vector2(above.X == 0 ? scale.X : scale.X / above.X, above.Y == 0 ? scale.Y : scale.Y / above.Y);
        }

        if (value?.Stage != null && Stage == null)
        {
            EnterStage(value.Stage);
        }

        RefreshActivity();
    }

    /// <summary>Place among the siblings; a later one is drawn above.</summary>
    public int SiblingIndex
    {
        get => parent != null ? parent.children.IndexOf(this) : Stage?.RootList.IndexOf(this) ?? 0;
        set
        {
            List<Node>? siblings = parent != null ? parent.children : Stage?.RootList;
            if (siblings != null && siblings.Remove(this))
            {
                siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            }
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    /// <summary>Adds an empty child, or a root of nothing when called on a template.</summary>
    public Node AddChild(string name)
    {
        var child = new Node(name) { Layer = Layer };
        child.SetParent(this, keepWorld: false);
        return child;
    }

    /// <summary>The node at a path such as "unit/body", inactive ones included.</summary>
    public Node? Find(string path)
    {
        Node? node = this;
        foreach (string name in path.Split('/'))
        {
            node = node.children.Find(child => child.Name == name);
            if (node == null)
            {
                return null;
            }
        }

        return node;
    }

    /// <summary>The first node of that name anywhere below, inactive ones included.</summary>
    public Node? FindBelow(string name)
    {
        foreach (Node child in children)
        {
            if (child.Name == name)
            {
                return child;
            }
        }

        foreach (Node child in children)
        {
            if (child.FindBelow(name) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    public string Path => parent == null ? Name : $"{parent.Path}/{Name}";

    public override string ToString() => Path;

    // Components

    public T Add<T>()
        where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        components.Add(component);
        component.Attach(this);
        if (Stage != null && IsActive)
        {
            component.Wake();
        }

        return component;
    }

    internal void Detach(Component component) => components.Remove(component);

    public T? Get<T>()
        where T : class
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T found && !components[i].IsDestroyed)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The component on this node or the nearest parent.</summary>
    public T? GetAbove<T>()
        where T : class
    {
        for (Node? node = this; node != null; node = node.parent)
        {
            if (node.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first component on this node or below, parents before children.</summary>
    public T? GetBelow<T>(bool inactiveToo = false)
        where T : class
    {
        if (!inactiveToo && !ActiveSelf)
        {
            return null;
        }

        if (Get<T>() is { } own)
        {
            return own;
        }

        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].GetBelow<T>(inactiveToo) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>All components on this node and below, in the order of the tree.</summary>
    public List<T> GetAllBelow<T>(bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactiveToo);
        return found;
    }

    private void CollectBelow<T>(List<T> found, bool inactiveToo)
        where T : class
    {
        if (!inactiveToo && !ActiveSelf)
        {
            return;
        }

        foreach (Component component in components)
        {
            if (component is T match && !component.IsDestroyed)
            {
                found.Add(match);
            }
        }

        foreach (Node child in children)
        {
            child.CollectBelow(found, inactiveToo);
        }
    }

    /// <summary>Calls a public method of that name on every component that has one, with at most one argument.</summary>
    public bool Send(string method, object? argument = null) => Messages.Send(this, method, argument);

    // Place in the world

    /// <summary>Makes the node a widget's rectangle.</summary>
    public Place UsePlace()
    {
        if (Place == null)
        {
            Place = new Place(this);
            Touch();
        }

        return Place;
    }

    /// <summary>For a widget: the pivot's place, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => Place?.LocalPosition ?? localPosition;
        set
        {
            if (Place != null)
            {
                Place.LocalPosition = value;
            }
            else if (localPosition != value)
            {
                localPosition = value;
                Touch();
            }
        }
    }

    /// <summary>Degrees about x, y and z. Half a turn about y mirrors; z turns against the clock.</summary>
    public Vector3 LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation != value)
            {
                localRotation = value;
                Touch();
            }
        }
    }

    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale != value)
            {
                localScale = value;
                Touch();
            }
        }
    }

    /// <summary>Sets place, turn about z and scale in one go; for animation.</summary>
    internal void Pose(Vector2 position, float turn, Vector2 scale)
    {
        localPosition = position;
        localRotation.Z = turn;
        localScale = scale;
        Touch();
    }

    public Vector2 Position
    {
        get => World.Translation;
        set => LocalPosition = parent == null ? value : parent.ToLocal(value);
    }

    /// <summary>Degrees, the parents' added.</summary>
    public Vector3 Rotation
    {
        get => parent == null ? localRotation : parent.Rotation + localRotation;
        set => LocalRotation = parent == null ? value : value - parent.Rotation;
    }

    public Vector2 Scale => parent == null ? localScale : parent.Scale * localScale;

    /// <summary>From this node's coordinates to the world's.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (worldDirty)
            {
                Matrix3x2 local = LocalMatrix();
                world = parent == null ? local : local * parent.World;
                worldDirty = false;
            }

            return world;
        }
    }

    /// <summary>The direction in which the node looks: its x axis in the world, one long.</summary>
    public Vector2 Right
    {
        get
        {
            Matrix3x2 m = World;
            var right = new Vector2(m.M11, m.M12);
            float length = right.Length();
            return length > 0 ? right / length : Vector2.UnitX;
        }
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    public Vector2 ToLocal(Vector2 point) =>
        Matrix3x2.Invert(World, out Matrix3x2 inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    private Matrix3x2 LocalMatrix()
    {
        Vector2 position = Place?.LocalPosition ?? localPosition;
        float width = localScale.X;
        float height = localScale.Y;
        if (localRotation.Y != 0)
        {
            width *= CosDegrees(localRotation.Y);
        }

        if (localRotation.X != 0)
        {
            height *= CosDegrees(localRotation.X);
        }

        if (localRotation.Z == 0)
        {
            return new Matrix3x2(width, 0, 0, height, position.X, position.Y);
        }

        (float sin, float cos) = MathF.SinCos(localRotation.Z * (MathF.PI / 180));

        // The turn about z happens before the mirroring one about y, as seen from outside.
        float flip = localRotation.Y == 0 ? 1 : CosDegrees(localRotation.Y);
        float sx = localScale.X;
        return new Matrix3x2(cos * sx * flip, sin * sx, -sin * height * flip, cos * height, position.X, position.Y);
    }

    private static float CosDegrees(float degrees) => degrees is 180 or -180 ? -1 : MathF.Cos(degrees * (MathF.PI / 180));

    /// <summary>Tells that the node's own or a parent's placement changed.</summary>
    internal void Touch()
    {
        if (worldDirty && Place == null)
        {
            return;
        }

        worldDirty = true;
        Place?.Forget();
        for (int i = 0; i < children.Count; i++)
        {
            children[i].Touch();
        }
    }

    // Life

    /// <summary>Ends the node with everything below it; it reads as absent from now on.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
        {
            return;
        }

        if (parent != null)
        {
            parent.children.Remove(this);
        }
        else
        {
            Stage?.RootList.Remove(this);
        }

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

    /// <summary>Takes a tree that was built outside onto the stage; its components wake if they are active.</summary>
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
