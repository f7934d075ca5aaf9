using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Chooses the nearest enemy as target when a state begins, and keeps it while it lives and is in reach.</summary>
public sealed class Tov_Action_FindEnemy : UnitAction
{
    /// <summary>The tag of the side that is searched: that of the enemy, unless the template of a special soldier names another, which none does.</summary>
    public string findtag = "";

    /// <summary>Whether the next update searches for a target. Otherwise it checks whether the present one will still do.</summary>
    public bool targetCheck;

    public override void Init(kFsm fsm)
    {
        base.Init(fsm);
        findtag = gameObject.Tag == "Player" ? "Enemy" : "Player";
        if (soldier.targetTag.Length > 0 && soldier.unit.unitClass == Tov_Class.SPECIAL)
        {
            findtag = soldier.targetTag;
        }
    }

    public override void OnEnter() => targetCheck = true;

    public override void OnUpdate()
    {
        if (targetCheck)
        {
            Search();
        }
        else
        {
            targetCheck = !soldier.TargetLives
                || Vector2.Distance(gameObject.Position, soldier.targetObject!.Position) > soldier.status.range;
        }
    }

    /// <summary>Takes the nearest enemy as target. If there is none, the next update searches again.</summary>
    private void Search()
    {
        Tov_SideLayer side = findtag == "Player" ? Tov_SideLayer.Player : Tov_SideLayer.Enemy;
        if (Tov_UnitManager.Instance.Roster(side).Nearest(gameObject.Position) is { } enemy)
        {
            soldier.targetObject = enemy.Node;
            targetCheck = false;
        }
    }
}
