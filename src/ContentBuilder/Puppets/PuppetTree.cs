using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Hangs a puppet's pictures into a tree whose own order, an object before its children, is the order of drawing. So all pictures of a unit can share one
/// sorting order, and two units that stand at the same height never mix.
/// <para>The rig tells which joint hangs on which, and which picture lies in front of which. A cape, say, hangs on the body and lies behind the legs, while the
/// head hangs on the body too and lies in front of them. Then the tree has the body twice: "body-far" with the cape comes first, then come the legs, and then
/// "body" with the head.</para>
/// </summary>
internal static class PuppetTree
{
    public static PuppetNode Of(Rig rig, Look look)
    {
        // A joint's chain leads to it from the skeleton's root, which is the same for all.
        var root = new PuppetNode("root", rig.BackToFront[0][0].Chain.First());
        foreach (Joint[] group in rig.BackToFront)
        {
            // The figure wears something on these joints of the group.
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

    /// <summary>
    /// Gives each object beside others a name of its own. If several stand for the same joint, the one in front keeps the joint's name, such as "body". Those
    /// behind it become "body-far", "body-far-far" and so on.
    /// </summary>
    private static void NameTheFarOnes(PuppetNode node)
    {
        foreach (IGrouping<string, PuppetNode> sameName in node.Children.GroupBy(static child => child.Name).ToList())
        {
            foreach ((int inFront, PuppetNode child) in sameName.Reverse().Index())
            {
                child.Name += string.Concat(Enumerable.Repeat("-far", inFront));
            }
        }

        node.Children.ForEach(NameTheFarOnes);
    }
}
