using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>A unit with its health written over it, which a button of the scene hurts.</summary>
public sealed class Tov_Test_Soldier : Component
{
    private const float PushChance = 0.3f, PushDistance = 0.2f;

    /// <summary>The object to which a yellow line leads.</summary>
    public Node? targetObject;

    public DebugLines lines;

    [State]
    public Tov_UnitStatus status = new();

    [State]
    public UI_UnitHP? hpUI;

    public void GetDamage(float dmg)
    {
        status.health -= dmg;
        if (Chance.Between(0, 1) < PushChance)
        {
            Node.Position += new Vector2(Node.Tag == "Player" ? -PushDistance : PushDistance, 0);
        }

        if (status.health <= 0)
        {
            lines.Clear();
            hpUI?.Node.Destroy();
            Node.Destroy();
        }
    }

    protected override void OnStarted()
    {
        status = Get<Tov_Unit>()!.status;
        hpUI = UIHPManager.Instance.CreateLabel(this);
    }

    protected override void OnUpdate()
    {
        lines.Clear();
        if (targetObject.Exists())
        {
            lines.Line(Node.Position, targetObject.Position, new Colour(1, 1, 0));
        }
    }
}

/// <summary>Makes the health labels. It stands on a widget that fills the screen.</summary>
public sealed class UIHPManager : kISingleton<UIHPManager>
{
    /// <summary>The template of the health labels.</summary>
    public Node label;

    public UI_UnitHP CreateLabel(Tov_Test_Soldier unit)
    {
        UI_UnitHP made = Stage.Copy(label, Node).Get<UI_UnitHP>()!;
        made.target = unit;
        return made;
    }
}

/// <summary>Follows a unit and shows its health without the fraction.</summary>
public sealed class UI_UnitHP : Component
{
    [State]
    public Tov_Test_Soldier? target;

    protected override void OnLateUpdate()
    {
        if (target.Exists() && Camera.Main is { } camera && Node.Place is { } place)
        {
            place.AnchorMin = place.AnchorMax = camera.WorldToViewport(target.Node.Position);
            Get<Text>()!.Value = ((int)target.status.health).ToString(CultureInfo.InvariantCulture);
        }
    }
}
