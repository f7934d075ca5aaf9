using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Hangs a puppet's pictures into a tree whose own order, an object before its children, is the order of drawing. So all pictures
/// of a unit can share one sorting order, and two units that stand at the same height never mix. A joint that has something behind
/// the legs and something in front of them stands twice in the tree.
/// </summary>
internal static class PuppetTree
{
    public static PuppetNode Of(Rig rig, Look look)
    {
        // Every joint's chain begins with the same one.
        var root = new PuppetNode("root", rig.BackToFront[0][0].Chain.First());
        foreach (Joint[] group in rig.BackToFront)
        {
            Joint[] worn = [.. group.Where(joint => look.Pieces.ContainsKey(joint.Kind!))];
            if (worn.Length > 0)
            {
                // The joints of a group never move against each other, so the first one can carry the picture of all.
                PuppetNode node = Reach(root, group[0]);
                if (node.Children.Count > 0)
                {
                    // The picture lies in front of all that hangs on the joint so far.
                    var picture = new PuppetNode("picture", joint: null);
                    node.Children.Add(picture);
                    node = picture;
                }

                node.DrawnJoints = worn;
            }
        }

        NameTheFarOnes(root);
        return root;
    }

    /// <summary>
    /// Goes down the joint's chain, and adds what isn't there. Only what was added last is used again: a picture on an earlier object would lie behind those
    /// that were drawn since.
    /// </summary>
    private static PuppetNode Reach(PuppetNode root, Joint joint)
    {
        PuppetNode node = root;
        foreach (Joint step in joint.Chain.Skip(1))
        {
            if (node.Children.LastOrDefault()?.Joint != step)
            {
                node.Children.Add(new PuppetNode(step.Name, step));
            }

            node = node.Children[^1];
        }

        return node;
    }

    /// <summary>Gives each object a name of its own: of two that stand for the same joint, the one behind becomes "leg-far" or the like.</summary>
    private static void NameTheFarOnes(PuppetNode node)
    {
        foreach (IGrouping<string, PuppetNode> twins in node.Children.GroupBy(static child => child.Name).ToList())
        {
            foreach (PuppetNode far in twins.SkipLast(1))
            {
                far.Name += "-far";
            }
        }

        node.Children.ForEach(NameTheFarOnes);
    }
}
