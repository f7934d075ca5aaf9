using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Runs off the field to the right and removes the unit.</summary>
public sealed class Tov_Action_Run : UnitAction
{
    /// <summary>The distance beyond the ground around the camera at which the unit is removed, since nobody sees it there.</summary>
    private const float Beyond = 5;

    /// <summary>The speed in world units a second.</summary>
    public float speed = 10;

    public override void OnEnter()
    {
        soldier.isEscapeRun = true;

        // A frozen unit would slide away, and stop when it thaws.
        soldier.conditionManager.RemoveAllCondition();
        SetRunning(true);

        // Without a rotation the unit looks to the right. Its gauges would turn with it, and nobody fights it any more.
        gameObject.Rotation = Vector3.Zero;
        soldier.hpUI?.HideHpGauge();
    }

    public override void OnUpdate()
    {
        if (gameObject.Position.X > Tov_SceneController.Instance.GetGroundBouns().Max.X + Beyond)
        {
            Tov_UnitManager.Instance.KillUnit(gameObject, soldier.unit.unitType == Tov_UnitType.HERO);
            Finish();
        }
        else
        {
            gameObject.Position += new Vector2(speed * FrameTime, 0);
        }
    }
}
