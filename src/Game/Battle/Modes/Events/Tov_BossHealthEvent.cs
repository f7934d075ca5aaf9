using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets a group join each time the boss's health falls below the next mark.</summary>
public sealed class Tov_BossHealthEvent : Tov_Event
{
    /// <summary>The marks: parts of the boss's full health, the highest first.</summary>
    public float[] health = [];

    /// <summary>The groups, one for each mark.</summary>
    public Node[] group = [];

    /// <summary>The effect at the place where a called unit appears.</summary>
    public Node? landing;

    [State]
    public Tov_Soldier_Hero? boss;

    /// <summary>The place of the next mark.</summary>
    [State]
    public int index;

    /// <summary>Hides the groups until they are called, since a wide window shows the places where they wait.</summary>
    public override void Init()
    {
        targetName = "BossHealthEvent";
        foreach (Node unit in group.SelectMany(UnitsOf))
        {
            unit.SetActive(false);
        }
    }

    public override void EventStart()
    {
        isEnable = true;
        boss = Units.GetBossUnit();
        StartRoutine(Watch());
    }

    /// <summary>
    /// Calls the group of the mark that the boss's health has passed. If a hit passes several marks, only the group of the lowest one comes.
    /// </summary>
    public override bool CheckCondition()
    {
        if (!isEnable || !boss.Exists())
        {
            return false;
        }

        float part = boss.status.health / boss.MaxHp();
        int passed = index;
        while (passed < health.Length && part < health[passed])
        {
            passed++;
        }

        if (passed == index)
        {
            return false;
        }

        index = passed - 1;
        return true;
    }

    public override void DoEvent(int param)
    {
        Log.Info("LoadUnitEvent");
        if (index < group.Length)
        {
            foreach (Node unit in UnitsOf(group[index]))
            {
                unit.SetActive(true);
                if (landing != null)
                {
                    Stage.Copy(landing).Position = unit.Position;
                }
            }

            Units.SetActiveUnit(group[index].Name);
            Conductor.FSMPlay(group[index].Name);
        }

        index++;
        isEnable = index < health.Length;
        base.DoEvent(param);
    }

    private static List<Node> UnitsOf(Node points) => Units.unitGroup.GetValueOrDefault(points.Name) ?? [];

    /// <summary>Watches the boss's health until the battle is decided.</summary>
    private IEnumerator<Wait> Watch()
    {
        while (isEnable && !Conductor.bWillEnd)
        {
            if (CheckCondition())
            {
                DoEvent(0);
            }

            yield return Wait.Frame;
        }
    }
}
