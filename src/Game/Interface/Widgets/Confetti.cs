using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Scraps of paper that keep falling through the object's rectangle, from the moment it is shown. Its first child is their model.</summary>
public sealed class Confetti : Component
{
    /// <summary>Steps by these irrational parts spread the scraps evenly, without using up the stage's random numbers.</summary>
    private const float AcrossStep = 0.618f, SpeedStep = 0.414f;

    /// <summary>Seconds in which the quickest and the slowest scrap fall through the rectangle.</summary>
    private const float QuickestFall = 2.2f, SlowestFall = 4.5f;

    public int count = 40;
    public Colour[] colours = [];

    private Node[] scraps = [];
    private float time;

    protected override void OnEnabled() => time = 0;

    protected override void OnStarted() => scraps = [.. Enumerable.Range(0, count).Select(MakeScrap)];

    protected override void OnLateUpdate()
    {
        time += Stage.Clock.Delta;
        Vector2 area = Node.Place!.ActualSize;
        for (int i = 0; i < scraps.Length; i++)
        {
            float fallen = (time / float.Lerp(QuickestFall, SlowestFall, i * SpeedStep % 1)) - (0.5f * i / count);
            float sway = 24 * MathF.Sin((2 * time) + i);
            scraps[i].LocalPosition = new Vector2((((i * AcrossStep % 1) - 0.5f) * area.X) + sway, (0.52f - (1.04f * (fallen % 1))) * area.Y);
            scraps[i].LocalRotation = new Vector3(0, 0, (i * 47) + (time * (i % 2 == 0 ? 140 : -140)));
            scraps[i].LocalScale = new Vector2(1, MathF.Cos(i + (time * 7)));
        }
    }

    private Node MakeScrap(int index)
    {
        Node scrap = Stage.Copy(Node.Children[0], Node, before: static copy => copy.SetActive(true));
        scrap.Get<Picture>()!.Colour = colours[index % colours.Length];
        return scrap;
    }
}
