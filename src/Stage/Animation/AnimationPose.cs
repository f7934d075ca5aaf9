namespace Stagecraft;

/// <summary>The objects that an animator moves, as its present clip has them. While a clip begins, what the last one has left fades out.</summary>
internal sealed class AnimationPose
{
    private readonly Node root;

    /// <summary>The value of each channel of the graph.</summary>
    private readonly MovedValue[] values;

    /// <summary>The objects whose place, turn or scale is among the values. A joint changes these together; each other value is applied by itself.</summary>
    private readonly Joint[] joints;

    /// <summary>Seconds that the old clip takes to fade out, and how many of them are left.</summary>
    private float blend, blendLeft;

    /// <summary>How much of the old clip shows beside the present one, from 0 to 1.</summary>
    private float oldShare;

    public AnimationPose(Node root, AnimationGraph graph)
    {
        this.root = root;
        Node?[] nodes = [.. graph.Paths.Select(path => path.Length == 0 ? root : root.Find(path))];
        var jointsByPath = new Dictionary<int, Joint>();
        values = [.. graph.Channels.Select(Bind)];
        Array.ForEach(values, static value => value.IsInGraph = true);
        joints = [.. jointsByPath.Values];

        MovedValue Bind(Channel channel)
        {
            if (nodes[channel.PathIndex] is not { } node)
            {
                Log.Warn($"{graph.Name} moves {root.Path}/{graph.Paths[channel.PathIndex]}, which isn't there.");
                return new MovedValue(atRest: 0);
            }

            if (!Joint.Has(channel.Property))
            {
                (float start, Action<float>? set) = AnimatedValues.Bind(node, channel);
                return new MovedValue(start, set: set);
            }

            if (!jointsByPath.TryGetValue(channel.PathIndex, out Joint? joint))
            {
                jointsByPath[channel.PathIndex] = joint = new Joint(node);
            }

            return joint.Of(channel.Property);
        }
    }

    /// <summary>Goes over to another clip: notes where everything stands, and puts back what only the last one has moved.</summary>
    public void Begin(Clip clip, float seconds)
    {
        blend = blendLeft = seconds;
        foreach (MovedValue value in values)
        {
            value.KeepOld(oldShare);
            value.IsInClip = false;
        }

        // All that shows is old until the new clip is applied.
        oldShare = 1;
        foreach (Track track in clip.Tracks)
        {
            values[track.Channel].IsInClip = true;
        }

        foreach (MovedValue value in values)
        {
            if (!value.IsInClip)
            {
                // Colours, fields and the like are back at once. Place, turn and scale fade from their old values.
                value.PutToRest();
                value.Apply();
            }
        }
    }

    /// <summary>Lets the old clip fade out further.</summary>
    public void Fade(float seconds) => blendLeft = Math.Max(0, blendLeft - seconds);

    /// <summary>Poses everything as a clip has it at a time. Only place, turn and scale are mixed with what is left of the old clip.</summary>
    public void Apply(Clip clip, float time)
    {
        if (clip.Loops && time >= clip.Length)
        {
            time %= clip.Length;
        }

        foreach (Track track in clip.Tracks)
        {
            values[track.Channel].Present = track.At(time);
        }

        oldShare = blendLeft > 0 ? blendLeft / blend : 0;
        foreach (Joint joint in joints)
        {
            joint.Pose(oldShare);
        }

        foreach (Track track in clip.Tracks)
        {
            values[track.Channel].Apply();
        }
    }

    /// <summary>Puts everything back to where it was before any clip.</summary>
    public void PutBack()
    {
        if (root.IsDestroyed)
        {
            return;
        }

        Array.ForEach(values, static value => value.PutToRest());
        blendLeft = oldShare = 0;
        Array.ForEach(joints, joint => joint.Pose(oldShare));
        Array.ForEach(values, static value => value.Apply());
    }
}
