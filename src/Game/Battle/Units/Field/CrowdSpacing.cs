using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Keeps the units of a battle from standing on the same spot, which would happen because each walks straight to its target. Units that are too near
/// to each other are gently pushed apart. The push is weaker than a march and never ends a fight, so it blocks nobody.
/// </summary>
public sealed class CrowdSpacing : Component
{
    /// <summary>The most neighbours on either side that are looked at for a unit. So a crowd doesn't take much more time than the same units apart.</summary>
    private const int MostNeighbours = 10;

    /// <summary>The part of its reach up to which a fighting unit can be pushed away from its enemy.</summary>
    private const float SafeReach = 0.93f;

    /// <summary>
    /// How strongly two units that are too near to each other are also pushed towards a diagonal, on which both can be seen best.
    /// </summary>
    private const float Slant = 0.35f;

    /// <summary>How far an archer may stand in front of its target, so that an arrow still hits it.</summary>
    private const float ArrowDepth = 0.6f;

    /// <summary>The speed of a step back, in world units a second for each world unit by which somebody stands too far in front.</summary>
    private const float StepBackSpeed = 5;

    /// <summary>The height of a tall hero in world units. Units up to it need no additional room.</summary>
    private const float TallHero = 1.9f;

    /// <summary>From this <see cref="Bulk"/> on a unit is a giant.</summary>
    private const float GiantBulk = 1.3f;

    /// <summary>How much further back on the floor than its target a giant should stand.</summary>
    private const float GiantDepth = 1.2f;

    /// <summary>The space around a hero: half the width and half the depth of an ellipse, in world units.</summary>
    public Vector2 heroRoom;

    /// <summary>The same for a soldier.</summary>
    public Vector2 soldierRoom;

    /// <summary>The speed at which two units on one spot move apart, in world units a second.</summary>
    public float stiffness;

    /// <summary>The highest speed at which a unit is pushed, in world units a second.</summary>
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
            Vector2 push = crowd[i].GivesWay ? pushes[i] + StepBack(crowd[i]) : Vector2.Zero;
            if (push != Vector2.Zero)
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
                bool isHeld = unit.sfsm.Pause || unit.conditionManager.IsStiff();
                bool givesWay = !isHeld && unit.sfsm.curStateName is ("Idle" or "move" or "Attack" or "Drum" or "Heal");
                crowd.Add(new Member(unit, crowd.Count, unit.Node.Position, room with { X = room.X * Bulk(unit) }, givesWay));
            }
        }
    }

    /// <summary>Finds how each unit is pushed by its neighbours. The crowd is sorted from left to right, so these stand next to it in the list.</summary>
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
                // The way from one to the other, measured by the room that they need: from a length of 1 on they have enough.
                Vector2 apart = (b.Place - a.Place) / (a.Room + b.Room);
                if (apart.LengthSquared() >= 1)
                {
                    continue;
                }

                // Of two units at the same depth, the one that was listed first is pushed to the front.
                int depthWay = Math.Sign(apart.Y);
                if (depthWay == 0)
                {
                    depthWay = a.Number < b.Number ? 1 : -1;
                }

                Vector2 direction = Vector2.Normalize(apart + (new Vector2(1, depthWay) * Slant));
                float nearness = 1 - apart.Length();
                Vector2 push = direction * nearness * stiffness;

                // The unit with less space moves more, so soldiers make room for heroes.
                float share = a.Room.Y / (a.Room.Y + b.Room.Y);
                pushes[left] -= push * (1 - share);
                pushes[right] += push * share;
            }
        }
    }

    /// <summary>
    /// The push with which some units step back. An archer who shoots does so until it can hit a target that stands further back, since an arrow comes down
    /// at the height where it was shot. A giant, who would hide the target, does so until it stands behind it, on the march too.
    /// </summary>
    private static Vector2 StepBack(Member member)
    {
        if (member.Unit.TargetUnit is not { isDead: false, UnitUIManager.shadow: { } ground })
        {
            return Vector2.Zero;
        }

        if (LeastDepth(member.Unit) is not { } depth)
        {
            return Vector2.Zero;
        }

        float missing = ground.Position.Y + depth - member.Place.Y;
        return new Vector2(0, Math.Max(0, missing) * StepBackSpeed);
    }

    /// <summary>
    /// How much further back on the floor than its target a unit should stand at least, or null if it may stand anywhere. An archer may also stand a little in
    /// front of its target, so its number is below 0.
    /// </summary>
    private static float? LeastDepth(Tov_Soldier unit)
    {
        if (IsGiant(unit))
        {
            return GiantDepth;
        }

        bool isShooting = unit is (Tov_Ranger or Tov_Ranger_Hero) and { sfsm.curStateName: "Attack" };
        return isShooting ? -ArrowDepth : null;
    }

    /// <summary>Whether a unit is so large that it would hide its targets. Such a unit stands behind them.</summary>
    internal static bool IsGiant(Tov_Soldier unit) => Bulk(unit) > GiantBulk;

    /// <summary>The size of a unit compared with a tall hero. It is 1 for all smaller ones.</summary>
    private static float Bulk(Tov_Soldier unit) => Math.Max(1, unit.unit.height * unit.Node.LocalScale.Y / TallHero);

    /// <summary>Moves a unit by a push, but not off the floor and not out of reach of the enemy whom it fights.</summary>
    private void Move(Member member, Vector2 push, Box? floor)
    {
        Vector2 from = member.Place;
        float slowing = Math.Min(1, topSpeed / push.Length());
        Vector2 to = from + (push * slowing * Stage.Clock.Delta);
        if (floor is { } box)
        {
            to = KeepOnFloor(member.Unit, from, to, box);
        }

        if (member.Unit is { sfsm.curStateName: "Attack", TargetLives: true } fighter)
        {
            to = KeepInReach(fighter, from, to);
        }

        member.Unit.Node.Position = to;
    }

    /// <summary>Shortens a step that would leave the floor. A unit that stands outside already isn't moved back, but can't go further out either.</summary>
    private static Vector2 KeepOnFloor(Tov_Soldier unit, Vector2 from, Vector2 to, Box floor)
    {
        to.Y = Math.Clamp(to.Y, Math.Min(from.Y, floor.Min.Y), Math.Max(from.Y, floor.Max.Y));
        if (unit.IsKeptFromFieldEnds)
        {
            // Units begin to fight only within these limits. If they could leave them, one that marches would push its enemy further and further ahead, and
            // the two would never fight.
            float left = floor.Min.X + Tov_Action_CheckRange.FieldEndWidth;
            float right = floor.Max.X - Tov_Action_CheckRange.FieldEndWidth;
            to.X = Math.Clamp(to.X, Math.Min(from.X, left), Math.Max(from.X, right));
        }

        return to;
    }

    /// <summary>
    /// Keeps a fighter from stepping too far away from its enemy. Across the field it may step back as far as it still reaches the enemy. In depth it may not
    /// get any further from the enemy's body.
    /// </summary>
    private static Vector2 KeepInReach(Tov_Soldier fighter, Vector2 from, Vector2 to)
    {
        Vector2 before = Vector2.Abs(fighter.TargetContact(from) - from);
        Vector2 after = Vector2.Abs(fighter.TargetContact(to) - to);
        bool isTooFarAcross = after.X > Math.Max(before.X, fighter.status.range * SafeReach);
        bool isFurtherInDepth = after.Y > before.Y;
        return new Vector2(isTooFarAcross ? from.X : to.X, isFurtherInDepth ? from.Y : to.Y);
    }

    /// <param name="Unit">The unit.</param>
    /// <param name="Number">A number that decides between two units on the same spot, so that a seed always gives the same battle.</param>
    /// <param name="Place">The place of its feet.</param>
    /// <param name="Room">The space around it: half the width and half the depth.</param>
    /// <param name="GivesWay">
    /// Whether it can be pushed. It can't while something else moves or holds it: a hit, a skill, ice, or the march onto the field.
    /// </param>
    private readonly record struct Member(Tov_Soldier Unit, int Number, Vector2 Place, Vector2 Room, bool GivesWay);
}
