using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The point at which the camera looks during a hero's close-up. It always has the camera's usual height, because the camera jumps back to that
/// height when the close-up ends.
/// </summary>
public sealed class SkillFocus : Component
{
    protected override void OnLateUpdate() => Node.Position = Node.Position with { Y = 0 };
}
