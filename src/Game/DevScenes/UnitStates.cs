using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Writes over each unit of a battle what it does, its health, and whom it goes for. The key Tab switches it.</summary>
public sealed class UnitStates : Component
{
    private const string Key = "Tab";

    /// <summary>The first label; the others are copies of it.</summary>
    public Text label;

    [State]
    public bool isOn;

    private readonly List<Text> labels = [];
    private bool wasDown;

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        labels.Add(label);
    }

    protected override void OnLateUpdate()
    {
        bool down = Stage.Input.Keys.Contains(Key);
        if (down && !wasDown)
        {
            isOn = !isOn;
        }

        wasDown = down;
        Tov_UnitManager units = Tov_UnitManager.Instance;
        Tov_Soldier[] shown = isOn ? [.. units.GetUnits(Tov_SideLayer.Player), .. units.GetUnits(Tov_SideLayer.Enemy)] : [];
        while (labels.Count < shown.Length)
        {
            labels.Add(Stage.Copy(label.Node, Node).Get<Text>()!);
        }

        foreach ((int i, Text text) in labels.Index())
        {
            text.Node.SetActive(i < shown.Length);
            if (i < shown.Length)
            {
                Tov_Soldier unit = shown[i];
                OverTarget.Hold(text.Node, unit.Node.Position);
                text.Value = string.Create(CultureInfo.InvariantCulture,
                    $"{unit.unit.id} {unit.sfsm.curStateName}\n{unit.status.health:0} > {unit.targetObject?.Get<Tov_Unit>()?.id}");
            }
        }
    }
}
