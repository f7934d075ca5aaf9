using System.Numerics;

namespace Stagecraft;

// Parents, children and siblings.
public sealed partial class Node
{
    private readonly List<Node> children = [];
    private Node? parent;

    public IReadOnlyList<Node> Children => children;

    public Node Root => parent == null ? this : parent.Root;

    public Node? Parent
    {
        get => parent;
        set => SetParent(value, keepWorld: true);
    }

    /// <summary>The list that holds this node. A template's root is in none.</summary>
    private List<Node>? Siblings => parent?.children ?? Stage?.RootList;

    /// <summary>Moves the node under another parent or, for null, among the roots.</summary>
    /// <param name="newParent">The parent.</param>
    /// <param name="keepWorld">Whether the node stays where it is in the world. If not, it lies in the new parent as it has lain in the old one.</param>
    public void SetParent(Node? newParent, bool keepWorld)
    {
        if (parent == newParent || IsDestroyed)
        {
            return;
        }

        for (Node? above = newParent; above != null; above = above.parent)
        {
            if (above == this)
            {
                throw new InvalidOperationException($"{Path} can't hang under its own child {newParent!.Path}.");
            }
        }

        (Vector2 position, Vector3 rotation, Vector2 scale) = keepWorld ? (Position, Rotation, Scale) : default;
        Siblings?.Remove(this);
        parent = newParent;
        Siblings?.Add(this);
        ForgetPlacement();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;

            // The scale in the world can't be set, so the local one is worked out.
            Vector2 outer = newParent?.Scale ?? Vector2.One;
            LocalScale = new Vector2(outer.X == 0 ? scale.X : scale.X / outer.X, outer.Y == 0 ? scale.Y : scale.Y / outer.Y);
        }

        if (newParent?.Stage != null && Stage == null)
        {
            EnterStage(newParent.Stage);
        }

        RefreshActivity();
    }

    /// <summary>The place among the siblings. A later one is drawn above.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is { } siblings && siblings.Remove(this))
            {
                siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            }
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    /// <summary>Adds an empty child.</summary>
    public Node AddChild(string name)
    {
        var child = new Node(name) { Layer = Layer };
        child.SetParent(this, keepWorld: false);
        return child;
    }

    public string Path => parent == null ? Name : $"{parent.Path}/{Name}";

    public override string ToString() => Path;
}
