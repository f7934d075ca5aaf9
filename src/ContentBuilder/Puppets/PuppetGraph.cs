using System.Text.Json;
using ContentBuilder.Puppets.Kit;
using Ease = Stagecraft.Ease;

namespace ContentBuilder.Puppets;

/// <summary>
/// Writes the animation graph of a puppet. Looks whose weapons sound alike and are held in the same way, who wear the same kinds of parts and have a
/// skill of the same timing share one, so it is named after these.
/// </summary>
internal sealed class PuppetGraph(PuppetKit kit)
{
    /// <summary>The object under the animator that holds the joints.</summary>
    public const string Body = "unit/body";

    /// <summary>The seconds by which a blow is heard before it lands.</summary>
    private const float SoundAhead = 0.09f;

    private static readonly string[] PartsThatSomeWear = ["halo", "back", "off", "tail"];
    private static readonly string[] PartsThatSomeLack = ["arm", "leg", "weapon"];

    /// <summary>The name of the graph that a look needs, with a word for each of its traits, as "bow-s214-back-off".</summary>
    public string Name(Look look, SkillTiming timing)
    {
        bool fights = look.Fights;
        (int First, int Count)? sound = fights ? kit.Clips.Sound(look.Stance, look.Weapon) : null;
        string?[] traits =
        [
            fights ? null : "figure",
            look.Stance,
            look.Build,
            sound is { } blow ? $"s{blow.First}" : null,
            .. PartsThatSomeWear.Where(look.Pieces.ContainsKey),
            .. PartsThatSomeLack.Where(part => !look.Pieces.ContainsKey(part)).Select(static part => "no" + part),
            timing.Name,
        ];
        return string.Join('-', traits.Where(static trait => !string.IsNullOrEmpty(trait)));
    }

    /// <summary>Writes the graph of a look, which all looks with the same name of the graph can use.</summary>
    public string Write(Look look, PuppetNode tree, SkillTiming timing)
    {
        var rest = new RestPose(kit.Rig, look.Stance, look.Build);
        var clips = new Dictionary<string, object>();
        foreach (string state in kit.Clips.States.EnumerateArray().Select(static state => state.GetProperty("name").GetString()!))
        {
            Clip clip = kit.Clips.Find(state, look.Stance, look.Build);

            // A figure that never fights has no component that could receive a clip's events.
            if (clip.Events.Count == 0 || look.Fights)
            {
                clips[state] = Write(WithSound(timing.Apply(clip), look), tree, rest);
            }
        }

        // Whether this graph has the state that an entry names there. Entries may leave the name out.
        bool Has(JsonElement entry, string property) => !entry.TryGetProperty(property, out JsonElement name) || clips.ContainsKey(name.GetString()!);
        return JsonSerializer.Serialize(new
        {
            clips,
            states = kit.Clips.States.EnumerateArray().Where(state => Has(state, "name")),
            moves = kit.Clips.Moves.EnumerateArray().Where(move => Has(move, "from") && Has(move, "to")),
        });
    }

    /// <summary>A blow's clip with the sound of the weapon; other clips stay.</summary>
    private Clip WithSound(Clip clip, Look look)
    {
        if (kit.Clips.Sound(look.Stance, look.Weapon) is not { } sound || clip.Events.All(static e => e.Name != "AttackStrike"))
        {
            return clip;
        }

        float time = Math.Max(0, clip.Events.First(static e => e.Name == "AttackStrike").Time - SoundAhead);
        return clip with { Events = [new ClipEvent(time, "SoundPlayRandom", new { number = sound.First, whole = sound.Count }), .. clip.Events] };
    }

    private static object Write(Clip clip, PuppetNode tree, RestPose rest)
    {
        var tracks = new Dictionary<string, object[][]>();
        foreach ((string path, PuppetNode node) in tree.All(Body))
        {
            if (node.Joint is not { } joint)
            {
                continue;
            }

            // Adds the track of one value of the joint, as the game counts it, if the clip moves it.
            void Add(string what, Track? track, int digits, Func<float, float> value)
            {
                if (track != null)
                {
                    tracks[$"{path}:{what}"] = [.. track.Keys.Select(key => Key(key, MathF.Round(value(key.Value), digits)))];
                }
            }

            // The track that is called like the joint alone is that of its turn.
            Track? Of(string channel) => clip.Tracks.GetValueOrDefault(joint.Name + channel);
            Track? turn = joint.LagAmount == 0 ? Of("") : Lag.TurnOf(clip, joint);
            Add("turn", turn, digits: 1, change => rest.Turn(joint, change));
            Add("x", Of(".x"), digits: 3, change => rest.X(joint, change));
            Add("y", Of(".y"), digits: 3, change => rest.Y(joint, change));
            Add("scaleX", Of(".sx"), digits: 3, part => rest.Size(joint) * part);
            Add("scaleY", Of(".sy"), digits: 3, part => rest.Size(joint) * part);
        }

        return new { length = clip.Length, loop = clip.Loops, tracks, events = clip.Events.Select(Event) };
    }

    private static object[] Key(TrackKey key, float value)
    {
        float time = MathF.Round(key.Time, 3);
        return key.Ease == Ease.Soft ? [time, value] : [time, value, key.Ease.ToString().ToLowerInvariant()];
    }

    private static object[] Event(ClipEvent e) => e.Value is { } value ? [e.Time, e.Name, value] : [e.Time, e.Name];
}
