using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Keeps the units of a battle from standing inside each other. Everybody walks straight at a target, so without it an army ends up on one spot.
/// Those who stand too near are eased apart, along the floor and into its depth. The push is weaker than a march and never takes anybody out of a
/// fight, so nobody is blocked.
/// </summary>
public sealed class CrowdSpacing : Component
{
    /// <summary>In a throng only so many neighbours count, which keeps the work in line with the number of units.</summary>
    private const int MostNeighbours = 10;

    /// <summary>Part of its reach up to which a fighting unit lets itself be pushed back.</summary>
    private const float SafeReach = 0.93f;

    /// <summary>How strongly two units that stand exactly beside or behind each other are sent into a slant, in which both are seen best.</summary>
    private const float Slant = 0.35f;

    /// <summary>How much further back on the floor than its archer a target may stand for an arrow to hit it.</summary>
    private const float ArrowDepth = 0.6f;

    /// <summary>World units a second for each unit that somebody stands too far in front.</summary>
    private const float StepBackSpeed = 5;

    private const float TallHero = 1.9f;
    private const float GiantBulk = 1.3f;

    /// <summary>How much further back on the floor than its target a giant likes to stand.</summary>
    private const float GiantDepth = 1.2f;

    /// <summary>Half the width and depth of the ellipse that a hero wants for itself, in world units.</summary>
    public Vector2 heroRoom;

    public Vector2 soldierRoom;

    /// <summary>World units a second at which two units on one spot would part.</summary>
    public float stiffness;

    /// <summary>Nobody is pushed faster, in world units a second.</summary>
    public float topSpeed;

    private readonly List<Member> crowd = [];
    private Vector2[] pushes = [];

    protected override void OnUpdate()
    {
        crowd.Clear();
        Gather(Tov_SideLayer.Player);
        Gather(Tov_SideLayer.Enemy);
        crowd.Sort(static (a, b) => a.Place.X != b.Place.X ? a.Place.X.CompareTo(b.Place.X) : a.Number.CompareTo(b.Number));
        FindPushes();
        Box? floor = Tov_SceneController.InstanceOrNone?.sceneMap is { } map && map.Exists() ? map.GroundBouns() : null;
        for (int i = 0; i < crowd.Count; i++)
        {
            if (crowd[i].GivesWay && pushes[i] + StepBack(crowd[i]) is var push && push != Vector2.Zero)
            {
                Move(crowd[i], push, floor);
            }
        }
    }

    private void Gather(Tov_SideLayer side)
    {
        IReadOnlyList<Tov_Soldier> units = Tov_UnitManager.Instance.Roster(side).Units;
        for (int i = 0; i < units.Count; i++)
        {
            Tov_Soldier unit = units[i];
            if (unit.Exists() && unit.CanBeFought && !unit.isJump)
            {
                Vector2 room = unit.unit.unitType == Tov_UnitType.HERO ? heroRoom : soldierRoom;
                bool givesWay = !unit.sfsm.Pause && !unit.conditionManager.IsStiff()
                    && unit.sfsm.curStateName is "Idle" or "move" or "Attack" or "Drum" or "Heal";
                crowd.Add(new Member(unit, crowd.Count, unit.Node.Position, room with { X = room.X * Bulk(unit) }, givesWay));
            }
        }
    }

    private void FindPushes()
    {
        if (pushes.Length < crowd.Count)
        {
            pushes = new Vector2[crowd.Count * 2];
        }

        Array.Clear(pushes);
        for (int left = 0; left < crowd.Count; left++)
        {
            Member a = crowd[left];
            for (int right = left + 1; right < Math.Min(crowd.Count, left + 1 + MostNeighbours); right++)
            {
                Member b = crowd[right];
                Vector2 apart = (b.Place - a.Place) / (a.Room + b.Room);
                if (apart.LengthSquared() >= 1)
                {
                    continue;
                }

                int depthWay = Math.Sign(apart.Y);
                if (depthWay == 0)
                {
                    depthWay = a.Number < b.Number ? 1 : -1;
                }

                Vector2 push = Vector2.Normalize(apart + (new Vector2(1, depthWay) * Slant)) * (1 - apart.Length()) * stiffness;

                // The smaller one gives way more, so soldiers make room for heroes.
                float share = a.Room.Y / (a.Room.Y + b.Room.Y);
                pushes[left] -= push * (1 - share);
                pushes[right] += push * share;
            }
        }
    }

    /// <summary>
    /// Some edge back on the floor while they fight. An archer does so until it can hit a target that stands further back, since an arrow comes
    /// down at the height where it was shot. A giant does so until it stands behind its target, whom it would hide.
    /// </summary>
    private static Vector2 StepBack(Member member)
    {
        if (member.Unit.TargetUnit is not { isDead: false, UnitUIManager.shadow: { } ground })
        {
            return Vector2.Zero;
        }

        float? behindTarget = Bulk(member.Unit) > GiantBulk ? GiantDepth
            : member.Unit is (Tov_Ranger or Tov_Ranger_Hero) and { sfsm.curStateName: "Attack" } ? -ArrowDepth
            : null;
        return behindTarget is { } depth ? new Vector2(0, Math.Max(0, ground.Position.Y + depth - member.Place.Y) * StepBackSpeed) : Vector2.Zero;
    }

    /// <summary>1 for everybody up to a tall hero's size, and more for those above it.</summary>
    private static float Bulk(Tov_Soldier unit) => Math.Max(1, unit.unit.height * unit.Node.LocalScale.Y / TallHero);

    private void Move(Member member, Vector2 push, Box? floor)
    {
        Vector2 from = member.Place;
        Vector2 to = from + (push * Math.Min(1, topSpeed / push.Length()) * Stage.Clock.Delta);
        if (floor is { } box)
        {
            to.Y = Math.Clamp(to.Y, Math.Min(from.Y, box.Min.Y), Math.Max(from.Y, box.Max.Y));
            if (member.Unit.IsKeptInBand)
            {
                // Beyond the band nobody on the march begins to fight, so a chase would push its prey ahead without end.
                to.X = Math.Clamp(to.X, Math.Min(from.X, box.Min.X + Tov_Action_CheckRange.BandInset), Math.Max(from.X, box.Max.X - Tov_Action_CheckRange.BandInset));
            }
        }

        if (member.Unit is { sfsm.curStateName: "Attack", TargetLives: true } fighter)
        {
            Vector2 before = Vector2.Abs(fighter.TargetContact(from) - from);
            Vector2 after = Vector2.Abs(fighter.TargetContact(to) - to);
            to.X = after.X > Math.Max(before.X, fighter.status.range * SafeReach) ? from.X : to.X;
            to.Y = after.Y > before.Y ? from.Y : to.Y;
        }

        member.Unit.Node.Position = to;
    }

    /// <param name="Unit">Who stands there.</param>
    /// <param name="Number">Decides between two on the same spot, so that a seed always gives the same battle.</param>
    /// <param name="Place">Where its feet are.</param>
    /// <param name="Room">Half the width and depth of what it wants for itself.</param>
    /// <param name="GivesWay">False while something else moves or holds it: a hit, a skill, ice, the opening march.</param>
    private readonly record struct Member(Tov_Soldier Unit, int Number, Vector2 Place, Vector2 Room, bool GivesWay);
}
