using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// What the camera looks at during a hero's close-up. It stays at the camera's own height wherever the hero stands, because the camera
/// jumps back to that height when the close-up ends.
/// </summary>
public sealed class SkillFocus : Component
{
    protected override void OnLateUpdate() => Node.Position = Node.Position with { Y = 0 };
}
