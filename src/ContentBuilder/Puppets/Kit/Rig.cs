using System.Text.Json;

namespace ContentBuilder.Puppets.Kit;

/// <summary>The common skeleton of rig.json.</summary>
public sealed class Rig
{
    private readonly Dictionary<string, Joint> byName = [];

    /// <summary>The stance that belongs to each piece that a hand can hold.</summary>
    private readonly Dictionary<string, string> stanceOfWeapon = [];

    /// <summary>What each stance adds to the tracks of the joints.</summary>
    private readonly Dictionary<string, Dictionary<string, float>> stances;

    /// <summary>Where unusual bodies, such as a giant's, have their joints.</summary>
    private readonly Dictionary<string, Dictionary<string, Seat>> builds;

    public Rig(JsonElement file)
    {
        foreach (JsonProperty entry in file.GetProperty("joints").EnumerateObject())
        {
            byName[entry.Name] = ReadJoint(entry.Name, entry.Value);
        }

        // "bake" lists groups of joints that are drawn as one picture. A group has the place of whichever of them comes first in the order.
        string[][] baked = [.. file.GetProperty("bake").EnumerateArray().Select(Words)];
        BackToFront = [.. Words(file.GetProperty("order"))
            .GroupBy(name => Array.Find(baked, group => group.Contains(name))?[0] ?? name)
            .Select(group => group.Select(name => byName[name]).ToArray())];
        stances = file.GetProperty("stances").EnumerateObject().ToDictionary(
            static stance => stance.Name,
            static stance => stance.Value.EnumerateObject().ToDictionary(static j => j.Name, static j => j.Value.GetSingle()));
        builds = file.GetProperty("builds").EnumerateObject().ToDictionary(
            static build => build.Name,
            static build => build.Value.EnumerateObject().ToDictionary(static j => j.Name, static j => ReadSeat(j.Value)));
        foreach (JsonProperty hold in file.GetProperty("holds").EnumerateObject())
        {
            foreach (string weapon in hold.Value.GetString()!.Split(' '))
            {
                stanceOfWeapon[weapon] = hold.Name;
            }
        }
    }

    /// <summary>The joints that carry pieces, from back to front. Those of one group never move against each other and become one picture.</summary>
    public IReadOnlyList<Joint[]> BackToFront { get; }

    public Joint Head => byName["head"];

    /// <summary>What a stance adds to a track: "arm-front" is an angle, "arm-front.x" a distance.</summary>
    public float StanceOffset(string stance, string track) => stances[stance].GetValueOrDefault(track);

    /// <summary>Where a joint sits in a build, or in the usual body.</summary>
    public Seat SeatOf(Joint joint, string? build) =>
        build != null && builds[build].TryGetValue(joint.Name, out Seat own) ? own : joint.Seat;

    /// <summary>How a puppet holds its arms follows from what it carries.</summary>
    public string StanceFor(IReadOnlyDictionary<string, List<string>> pieces)
    {
        string? near = pieces.GetValueOrDefault("weapon")?[0];
        string? far = pieces.GetValueOrDefault("off")?[0];
        if (near == null)
        {
            return stanceOfWeapon.GetValueOrDefault(far ?? "", "plain");
        }

        // Weapons that no stance lists are held like a sword.
        bool hasTwo = far != null && far.StartsWith("weapon-");
        return hasTwo ? "twin" : stanceOfWeapon.GetValueOrDefault(near, "sword");
    }

    private Joint ReadJoint(string name, JsonElement joint)
    {
        Joint? parent = joint.TryGetProperty("parent", out JsonElement p) ? byName[p.GetString()!] : null;
        string? kind = joint.TryGetProperty("piece", out JsonElement k) ? k.GetString() : null;
        (float lagTime, float lagAmount) = joint.TryGetProperty("lag", out JsonElement lag) ? (lag[0].GetSingle(), lag[1].GetSingle()) : (0, 0);
        return new Joint(name, parent, ReadSeat(joint.GetProperty("at")), kind, lagTime, lagAmount);
    }

    /// <summary>Reads a list of x, y, angle and size. The last two may be missing.</summary>
    private static Seat ReadSeat(JsonElement at)
    {
        float[] numbers = [.. at.EnumerateArray().Select(static value => value.GetSingle())];
        return new Seat(numbers[0], numbers[1], Angle: numbers.ElementAtOrDefault(2), Size: numbers.Length > 3 ? numbers[3] : 1);
    }

    private static string[] Words(JsonElement list) => [.. list.EnumerateArray().Select(static e => e.GetString()!)];
}
