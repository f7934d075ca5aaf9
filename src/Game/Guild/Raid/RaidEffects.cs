using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What the raid's screen shows for a moment: the fall of a boss, and the points of a hit.

/// <summary>The banner that counts the fallen bosses, and says that the next one is stronger.</summary>
public sealed class Tov_RaidAwakeEffect : Component
{
    public Text countNum;

    public void SetEffect(int count)
    {
        countNum.Value = Tov_Language.STR("value_raid_awaken", Format.Number(count));
        Node.SetActive(true);
        Get<Animator>()!.Play("Awaken_fx");
    }

    /// <summary>Hides the banner. Its clip calls this at the end.</summary>
    public void EndAnim() => Node.SetActive(false);
}

/// <summary>The points that a hero's hit has completed, as a number that flies from the enemy to the score.</summary>
public sealed class Tov_PowerDamageFX : Component
{
    /// <summary>The game seconds that the number flies.</summary>
    private const float WayTime = 0.7f;

    public Text damage;

    // The two ends of the way, in parts of the layer from 0 to 1, and the seconds that are left of it.
    private Vector2 from;
    private Vector2 to;
    private float left;

    /// <summary>Whether the number is on its way.</summary>
    public bool played => Node.ActiveSelf;

    /// <param name="points">The points to show.</param>
    /// <param name="struck">The enemy from whom the number rises. Without one it appears at the score.</param>
    /// <param name="score">The score at which it ends.</param>
    public void SetPlayDamage(int points, Node? struck, Node score)
    {
        damage.Value = Format.Gain(points);
        Node layer = Node.Parent!;
        to = Part(layer.ToLocal(score.ToWorld(Vector2.Zero)));
        from = struck.Exists() && Camera.Main is { } camera ? camera.WorldToViewport(struck.Position) : to;
        left = WayTime;
        Move();
        Node.SetActive(true);

        Vector2 Part(Vector2 place) => (place - layer.Place!.Area.Min) / layer.Place.Area.Size;
    }

    /// <summary>Hides the number. Its clip calls this at the end.</summary>
    public void OnAnimEventEnd() => Node.SetActive(false);

    protected override void OnUpdate()
    {
        left -= Stage.Clock.Delta;
        Move();
    }

    /// <summary>Puts the number where it is on its way by now. It begins slowly and becomes faster.</summary>
    private void Move()
    {
        float way = 1 - Math.Clamp(left / WayTime, 0, 1);
        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = Vector2.Lerp(from, to, way * way);
    }
}
