using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Goes back to the heroes after a victory, before anybody speaks.
public sealed partial class Tov_CameraControl
{
    /// <summary>The frames that the way back takes. The battle stands still meanwhile, so it can't be measured in game seconds.</summary>
    private const int WayBack = 40;

    /// <summary>The room that a hero needs on either side.</summary>
    private const float HeroRoom = 1.5f;

    /// <summary>Brings the heroes who are left into view, if any of them stands outside. From then on the camera stays there.</summary>
    public void ReturnToHeroes()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        float[] places = [.. units.Heroes(Tov_SideLayer.Player).Where(static hero => !hero.isDead).Select(static hero => hero.Node.Position.X)];
        Box view = CameraBound();
        if (places.Length > 0 && (places.Min() - HeroRoom < view.Min.X || places.Max() + HeroRoom > view.Max.X))
        {
            isZooming = false;
            units.focusEnable = false;
            StartRoutine(GlideTo((places.Min() + places.Max()) / 2));
        }
    }

    private IEnumerator<Wait> GlideTo(float x)
    {
        Vector2 start = Node.Position, goal = CheckBoundPos(new Vector2(x, start.Y));
        for (int frame = 1; frame <= WayBack; frame++)
        {
            Node.Position = Vector2.Lerp(start, goal, float.SinPi(frame / (2f * WayBack)));
            yield return Wait.Frame;
        }
    }
}
