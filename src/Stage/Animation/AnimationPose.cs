using System.Numerics;

namespace Stagecraft;

/// <summary>The objects that an animator moves, with the values that they have when nothing moves them.</summary>
internal sealed class AnimationPose
{
    private readonly Node root;
    private readonly AnimationGraph graph;
    private readonly Node?[] nodes;
    private readonly Joint[] joints;
    private readonly Action<float>?[] setters;

    // These four have an entry for each channel of the graph.

    /// <summary>The values when nothing moves them.</summary>
    private readonly float[] atRest;

    /// <summary>The values of the present clip.</summary>
    private readonly float[] values;

    /// <summary>The values that showed when the present clip began.</summary>
    private readonly float[] old;

    /// <summary>Whether the present clip moves the channel.</summary>
    private readonly bool[] used;

    /// <summary>Seconds that the old clip takes to fade out, and how many of them are left.</summary>
    private float blend, blendLeft;

    /// <summary>How much of the old values shows beside the present clip's, from 0 to 1.</summary>
    private float oldShare;

    public AnimationPose(Node root, AnimationGraph graph)
    {
        this.root = root;
        this.graph = graph;
        nodes = [.. graph.Paths.Select(path => path.Length == 0 ? root : root.Find(path))];
        int count = graph.Channels.Length;
        atRest = new float[count];
        values = new float[count];
        old = new float[count];
        used = new bool[count];
        setters = new Action<float>?[count];
        var moved = new Dictionary<int, Joint>();
        for (int i = 0; i < count; i++)
        {
            Channel channel = graph.Channels[i];
            if (nodes[channel.Path] is not { } node)
            {
                Log.Warn($"{graph.Name} moves {root.Path}/{graph.Paths[channel.Path]}, which isn't there.");
            }
            else if (channel.Property <= Property.ScaleY)
            {
                if (!moved.TryGetValue(channel.Path, out Joint? joint))
                {
                    moved[channel.Path] = joint = new Joint(node);
                }

                joint.Channels[(int)channel.Property] = i;
                atRest[i] = joint.AtRest[(int)channel.Property];
            }
            else
            {
                (atRest[i], setters[i]) = AnimatedValues.Bind(node, channel);
            }
        }

        joints = [.. moved.Values];
        atRest.CopyTo(values, 0);
    }

    /// <summary>Goes over to another clip: notes where everything stands, and puts back what only the last one has moved.</summary>
    public void Begin(Clip clip, float seconds)
    {
        blend = blendLeft = seconds;
        for (int i = 0; i < values.Length; i++)
        {
            // Where the last clip was still fading in, a mixture shows.
            old[i] = graph.Channels[i].Property == Property.Turn ? MixTurns(values[i], old[i], oldShare) : Mix(values[i], old[i], oldShare);
        }

        // All that shows is old until the new clip is applied.
        oldShare = 1;
        Array.Clear(used);
        foreach (Track track in clip.Tracks)
        {
            used[track.Channel] = true;
        }

        for (int i = 0; i < values.Length; i++)
        {
            if (!used[i])
            {
                // Colours, fields and the like, which have a setter, are back at once. Place, turn and scale fade from their old values.
                values[i] = atRest[i];
                setters[i]?.Invoke(atRest[i]);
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
            values[track.Channel] = track.At(time);
        }

        oldShare = blendLeft > 0 ? blendLeft / blend : 0;
        foreach (Joint joint in joints)
        {
            joint.Pose(values, old, oldShare);
        }

        foreach (Track track in clip.Tracks)
        {
            setters[track.Channel]?.Invoke(values[track.Channel]);
        }
    }

    /// <summary>Puts everything back to where it was before any clip.</summary>
    public void PutBack()
    {
        if (root.IsDestroyed)
        {
            return;
        }

        atRest.CopyTo(values, 0);
        blendLeft = oldShare = 0;
        foreach (Joint joint in joints)
        {
            joint.Pose(values, old, oldShare);
        }

        for (int i = 0; i < setters.Length; i++)
        {
            setters[i]?.Invoke(atRest[i]);
        }
    }

    private static float Mix(float present, float old, float oldShare) => oldShare > 0 ? present + ((old - present) * oldShare) : present;

    /// <summary>Mixes two turns in degrees, the short way round.</summary>
    private static float MixTurns(float present, float old, float oldShare) =>
        oldShare > 0 ? present + (MathF.IEEERemainder(old - present, 360) * oldShare) : present;

    /// <summary>An object whose placement is moved. Its arrays hold an entry for each of x, y, turn and the two scales.</summary>
    private sealed class Joint
    {
        // The indices of the properties in the arrays below.
        private const int X = (int)Property.X, Y = (int)Property.Y, Angle = (int)Property.Turn, ScaleX = (int)Property.ScaleX, ScaleY = (int)Property.ScaleY;

        private readonly Node node;

        public Joint(Node node)
        {
            this.node = node;
            Vector2 position = node.Place?.Position ?? node.LocalPosition;
            AtRest = [position.X, position.Y, node.LocalRotation.Z, node.LocalScale.X, node.LocalScale.Y];
        }

        /// <summary>The values when nothing moves them.</summary>
        public float[] AtRest { get; }

        /// <summary>The channels of the graph that move them, or -1 where none does.</summary>
        public int[] Channels { get; } = [-1, -1, -1, -1, -1];

        public void Pose(float[] values, float[] old, float oldShare)
        {
            var position = new Vector2(Value(X, values, old, oldShare), Value(Y, values, old, oldShare));
            float turn = Turn(values, old, oldShare);
            var scale = new Vector2(Value(ScaleX, values, old, oldShare), Value(ScaleY, values, old, oldShare));
            if (node.Place is { } place)
            {
                if (Channels[X] >= 0 || Channels[Y] >= 0)
                {
                    place.Position = new Vector2(Moved(X, position.X, place.Position.X), Moved(Y, position.Y, place.Position.Y));
                }

                // The turn and the scale of a widget belong to the clips: what none of them changes goes back to its value at rest.
                node.LocalRotation = node.LocalRotation with { Z = turn };
                node.LocalScale = scale;
            }
            else
            {
                // In the world, what no clip moves may be moved by code meanwhile.
                Vector2 now = node.LocalPosition;
                node.Pose(
                    new Vector2(Moved(X, position.X, now.X), Moved(Y, position.Y, now.Y)),
                    Moved(Angle, turn, node.LocalRotation.Z),
                    new Vector2(Moved(ScaleX, scale.X, node.LocalScale.X), Moved(ScaleY, scale.Y, node.LocalScale.Y)));
            }
        }

        /// <summary>The value that a clip gives to a property or, if none moves it, the present one.</summary>
        private float Moved(int property, float posed, float present) => Channels[property] >= 0 ? posed : present;

        private float Value(int property, float[] values, float[] old, float oldShare)
        {
            int channel = Channels[property];
            return channel < 0 ? AtRest[property] : Mix(values[channel], old[channel], oldShare);
        }

        private float Turn(float[] values, float[] old, float oldShare)
        {
            int channel = Channels[Angle];
            return channel < 0 ? AtRest[Angle] : MixTurns(values[channel], old[channel], oldShare);
        }
    }
}
