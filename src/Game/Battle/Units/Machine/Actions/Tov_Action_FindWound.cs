using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Looks for the nearest wounded friend.</summary>
public sealed class Tov_Action_FindWound : UnitAction
{
    /// <summary>Units with this <see cref="SideRoster.Score"/> or a higher one are too far away.</summary>
    private const float OutOfSight = 1000;

    /// <summary>Whether the state ends when a friend was found.</summary>
    public bool finishEvent;

    /// <summary>The friend beyond whom <see cref="IsWareBeyond"/> looks.</summary>
    private Node? candidate;

    /// <summary>Whether a collider doesn't belong to <see cref="candidate"/>. It is made once, since the search runs in every frame and would fill the memory.</summary>
    private Func<Collider, bool> isOther = null!;

    public override void Init(kFsm fsm)
    {
        base.Init(fsm);
        isOther = collider => collider.Node != candidate && collider.Node.Parent != candidate;
    }

    public override void OnUpdate()
    {
        if (Search() is not { } wounded)
        {
            return;
        }

        soldier.targetObject = wounded.Node;
        if (finishEvent)
        {
            Finish();
        }
    }

    /// <summary>Finds the nearest friend who has lost health, or nobody.</summary>
    private Tov_Soldier? Search()
    {
        Tov_SideLayer side = gameObject.Tag == "Player" ? Tov_SideLayer.Player : Tov_SideLayer.Enemy;
        Vector2 place = gameObject.Position;
        float best = OutOfSight;
        Tov_Soldier? found = null;
        IReadOnlyList<Tov_Soldier> friends = Tov_UnitManager.Instance.Roster(side).Units;
        for (int i = 0; i < friends.Count; i++)
        {
            Tov_Soldier friend = friends[i];
            if (friend == soldier || !IsWounded(friend))
            {
                continue;
            }

            Vector2 way = friend.Node.Position - place;
            float score = SideRoster.Score(way);
            if (score >= best)
            {
                continue;
            }

            // By the rules of the game the healer looks as far beyond its friend as the score says. If it sees a ware there, it chooses nobody in this frame.
            if (IsWareBeyond(friend.Node, way, length: score))
            {
                return null;
            }

            best = score;
            found = friend;
        }

        return found;
    }

    private static bool IsWounded(Tov_Soldier friend) => friend.Exists() && !friend.isDead && friend.status.health < friend.MaxHp();

    /// <summary>
    /// Whether a ware is the first thing beyond a friend, as the healer sees it. The ware may be far away from the friend. Stages are balanced with that.
    /// </summary>
    /// <param name="friend">The friend.</param>
    /// <param name="way">The way from the healer to the friend.</param>
    /// <param name="length">How far beyond the friend the healer looks, in world units.</param>
    private bool IsWareBeyond(Node friend, Vector2 way, float length)
    {
        candidate = friend;
        Vector2 direction = way == Vector2.Zero ? gameObject.Right : Vector2.Normalize(way);
        return fsm.Stage.Physics.Ray(friend.Position, direction, length, filter: isOther)?.Collider.Node.Layer == BattleLayers.Ware;
    }
}
