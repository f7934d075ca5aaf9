using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Writes the template of a look: the animated model that is a unit's first child. Its name is the puppet's, by which its voice is
/// found. Code moves the model, its "unit" and the "body" in it; clips move what hangs below.
/// </summary>
internal sealed class LookTemplate(PuppetKit kit, Look look, PuppetNode tree)
{
    /// <summary>Room between the head and what shows above it, in world units.</summary>
    private const float AboveHead = 0.12f;

    private readonly RestPose rest = new(kit.Rig, look.Stance, look.Build);

    /// <summary>The ids of all pictures in the template, and their sprites without the package.</summary>
    private readonly List<string> views = [], sprites = [];

    /// <summary>Writes the template.</summary>
    /// <param name="graph">The name of the animation graph.</param>
    /// <param name="model">An element with the components that the model needs for its kind of unit.</param>
    public string Write(string graph, XElement model)
    {
        // This comes first, because it also lists the pictures.
        XElement puppet = ObjectOf(tree);
        XAttribute middle = AtHeight(RestPose.Middle * look.Scale / Measures.World);
        var root = new XElement("object",
            model.Attributes(),
            new XAttribute("name", look.Name),
            model.Elements(),
            new XElement("Animator", new XAttribute("graph", "units/" + graph)),
            new XElement("EnemyLook",
                new XAttribute("views", string.Join('|', views.Select(static id => "#" + id))),
                new XAttribute("sprites", string.Join('|', sprites.Select(static name => "units/" + name + PuppetPictures.Mirrored)))),
            new XElement("object", new XAttribute("id", "unit"),
                new XElement("object", new XAttribute("name", "character_shadow"), Scale(look.Scale),
                    new XElement("SpriteView", new XAttribute("sprite", "units/shadow")),

                    // Units that fight add the circles that mark them, which lie on the ground like the shadow.
                    new XElement("contents")),
                new XElement("object", new XAttribute("name", "body"), middle, Scale(look.Scale), puppet),
                new XElement("object", new XAttribute("name", "unit_life"), AtHeight(PuppetSize.Of(kit, look).Height + AboveHead))));
        return root.ToString();
    }

    /// <summary>The object of a node of the puppet's tree, with all below it.</summary>
    private XElement ObjectOf(PuppetNode node)
    {
        var element = new XElement("object", new XAttribute("name", node.Name));
        if (node.Joint is { } joint)
        {
            Vector2 at = rest.Position(joint);
            float turn = rest.Turn(joint, change: 0);
            element.Add(
                at == Vector2.Zero ? null : new XAttribute("at", Pair(at)),
                turn == 0 ? null : new XAttribute("turn", FormattableString.Invariant($"{turn:0.#}")),
                Scale(rest.Size(joint)));
        }

        if (node.DrawnJoints.Length > 0)
        {
            string id = $"p{views.Count}";
            string sprite = PuppetPictures.Name(look, node.DrawnJoints);
            views.Add(id);
            sprites.Add(sprite);
            element.SetAttributeValue("id", id);
            element.Add(new XElement("SpriteView", new XAttribute("sprite", "units/" + sprite)));
        }

        element.Add(node.Children.Select(ObjectOf));
        return element;
    }

    private static XAttribute AtHeight(float height) => new("at", Pair(new Vector2(0, height)));

    private static XAttribute? Scale(float scale) => scale == 1 ? null : new XAttribute("scale", FormattableString.Invariant($"{scale:0.###}"));

    /// <summary>Two numbers as templates write them.</summary>
    private static string Pair(Vector2 at) => FormattableString.Invariant($"{at.X:0.###} {at.Y:0.###}");
}
