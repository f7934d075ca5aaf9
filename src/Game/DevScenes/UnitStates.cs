using System.Globalization;
using Hollin.TovRPG.DevScenes;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Writes over each unit of a battle what it does, its health, and whom it goes for. The key Tab switches it.</summary>
public sealed class UnitStates : Component
{
    /// <summary>The first label; the others are copies of it.</summary>
    public Text label;

    [State]
    public bool isOn;

    private readonly KeyWatch tab = new("Tab");
    private readonly List<Text> labels = [];

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        labels.Add(label);
    }

    protected override void OnLateUpdate()
    {
        if (tab.WentDown(Stage.Input))
        {
            isOn = !isOn;
        }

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
