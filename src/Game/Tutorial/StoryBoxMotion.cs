using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Slides a line of dialogue in. It counts frames and not game time, since stories are told while the battle is paused.</summary>
public sealed class StoryBoxMotion : Component
{
    /// <summary>The seconds in which the line slides in.</summary>
    private const float Landing = 0.16f;

    /// <summary>The distance below its place at which the line begins, in units of the screen.</summary>
    private const float Below = 46;

    private float time;
    private Vector2? home;

    protected override void OnEnabled()
    {
        time = 0;
        Place place = Node.UsePlace();
        home ??= place.Position;
        Show();
    }

    protected override void OnUpdate()
    {
        if (time < Landing)
        {
            time += Clock.FrameTime;
            Show();
        }
    }

    private void Show()
    {
        float left = 1 - Math.Min(1, time / Landing);
        Node.UsePlace().Position = home!.Value - new Vector2(0, Below * left * left);
    }
}
