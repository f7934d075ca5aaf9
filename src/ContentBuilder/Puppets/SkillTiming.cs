using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>
/// Says when the events of a skill's clip come. A skill begins with its cut-in: a banner announces it, and everybody else stands still. The hero winds up in
/// that time, and when it is over, the skill strikes.
/// </summary>
/// <param name="Name">A word for the timing in the name of the animation graph, which all skills of one timing share. It is empty for the plain one.</param>
/// <param name="Strikes">When each strike comes, in seconds after the cut-in.</param>
/// <param name="End">When the skill is over, in seconds after the cut-in.</param>
internal sealed record SkillTiming(string Name, float[] Strikes, float End)
{
    public static readonly SkillTiming Plain = new("", [0], Tail);

    /// <summary>The seconds of the cut-in, from the last strike to the end, and from strike to strike.</summary>
    private const float CutIn = Tov_InGameUIManager.CutInTime, Tail = 0.6f, BetweenStrikes = 0.1f;

    /// <summary>However early the skill ends, the hero needs these seconds to come back to rest.</summary>
    private const float ShortestTail = 0.3f;

    /// <summary>The seconds from a strike that pulls to the next one, which would end the pull if it came earlier.</summary>
    private const float AfterPull = Tov_Action_HitMotion.PullTime;

    /// <summary>The seconds after the cast at which the light begins to come back. It is all there when the skill strikes.</summary>
    private const float LightsUpAfter = 0.55f;

    /// <summary>The value of the event "CameraZoom": the first of the distances that the battle's camera knows.</summary>
    private const int CloseDistance = 0;

    /// <summary>Whether the skill helps the hero's own side, which therefore stays lit.</summary>
    private bool Helps { get; init; }

    /// <summary>
    /// Whether the camera comes closer to the hero during the wind-up. It does so only if the skill works there, so that it needn't swing far afterwards.
    /// </summary>
    private bool HasCloseUp { get; init; }

    public static SkillTiming Of(ActiveSkillRow skill)
    {
        SkillTiming timing = OfShape(skill) with { Helps = skill.side == "own", HasCloseUp = skill.shape is "Single" or "Transform" };
        return timing with { Name = timing.Name + (timing.Helps ? "help" : "") + (timing.HasCloseUp ? "close" : "") };
    }

    private static SkillTiming OfShape(ActiveSkillRow skill)
    {
        switch (skill.shape)
        {
            // The step of the skills tells of one without strikes.
            case "Single" when skill.strikes.Length > 0:
                float time = 0;
                var strikes = new List<float>();
                foreach (string strike in skill.strikes)
                {
                    strikes.Add(time);
                    time += strike.Contains("Pull") ? AfterPull : BetweenStrikes;
                }

                IEnumerable<string> further = strikes.Skip(1).Select(static at => FormattableString.Invariant($"{at:0.#}"));
                string name = strikes.Count == 1 ? "" : $"strikes{string.Join('+', further)}";
                return new SkillTiming(name, [.. strikes], strikes[^1] + Tail);
            case "Range":
                // The strike begins the shooting, which then goes on by itself with a delay between two shots. Half a delay after the last shot it ends.
                float end = (skill.shots - 0.5f) * skill.delay;
                return new SkillTiming(FormattableString.Invariant($"shots{end:0.##}"), [0], end);
            default:
                return Plain;
        }
    }

    /// <summary>Fits a skill's clip to this timing, and gives it the events of a skill. Other clips stay as they are.</summary>
    public Clip Apply(Clip clip)
    {
        if (clip.Events.All(static e => e.Name != "SkillStrike"))
        {
            return clip;
        }

        Func<float, float> moved = TimesOf(clip);

        // Only a cast by the player's hand dims anybody, so the hero's own side is the player's here.
        DimmedSides dimmed = Helps ? DimmedSides.Enemies : DimmedSides.Players;
        ClipEvent[] zoom = HasCloseUp ? [new(0, "CameraZoom", CloseDistance), new(CutIn, "CameraZoomEnd")] : [];
        return clip with
        {
            Length = moved(clip.Length),
            Tracks = clip.Tracks.ToDictionary(
                static track => track.Key,
                track => new Track([.. track.Value.Keys.Select(key => key with { Time = moved(key.Time) })])),
            Events =
            [
                new ClipEvent(0, "SkillCasting", (int)dimmed),
                .. zoom,
                new ClipEvent(LightsUpAfter, "LightsUp"),
                new ClipEvent(CutIn, "SkillStart"),
                .. Strikes.Select(static (time, i) => new ClipEvent(CutIn + time, "SkillStrike", i)),
                .. clip.Events.Where(static e => !e.Name.StartsWith("Skill")).Select(e => e with { Time = moved(e.Time) }),
                new ClipEvent(moved(clip.Length), "SkillEnd"),
            ],
        };
    }

    /// <summary>
    /// Gives the time in the skill for each time in the clip. If the clip strikes after 1.02 seconds and ends after 1.7, the skill strikes after 1.7 and ends
    /// after 2.3.
    /// </summary>
    private Func<float, float> TimesOf(Clip clip)
    {
        float first = clip.Events.First(static e => e.Name == "SkillStrike").Time;
        float last = clip.Events.Last(static e => e.Name == "SkillStrike").Time;

        // The seconds from the first strike to the last. The clip may show fewer or more strikes than the skill has, so the longer of the two times counts.
        float striking = Math.Max(Strikes[^1], last - first);
        float tailStretch = Math.Max(ShortestTail, End - striking) / (clip.Length - last);

        // The wind-up takes as long as the cut-in, the strikes keep their pace, and what follows them is stretched to the skill's end.
        return time => time <= first ? time * CutIn / first
            : time <= last ? CutIn + time - first
            : CutIn + striking + ((time - last) * tailStretch);
    }
}
