using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets a group join each time the boss's health falls below the next mark.</summary>
public sealed class Tov_BossHealthEvent : Tov_Event
{
    /// <summary>The marks: parts of the boss's full health, the highest first.</summary>
    public float[] health = [];

    /// <summary>The groups, one for each mark.</summary>
    public Node[] group = [];

    /// <summary>The effect at the place where a called unit appears. Its copies stay until the battle ends, but are soon invisible.</summary>
    public Node? landing;

    /// <summary>The boss whose health is watched.</summary>
    [State]
    public Tov_Soldier_Hero? boss;

    /// <summary>The next mark, counted from 0.</summary>
    [State]
    public int index;

    /// <summary>Hides the groups until they are called, since the places where they wait can come into view.</summary>
    public override void Init()
    {
        // No object has this name. The rules of the dungeon start the event.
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

    /// <summary>Watches the boss's health until the battle is decided.</summary>
    private IEnumerator<Wait> Watch()
    {
        while (isEnable && !Conductor.bWillEnd)
        {
            if (CheckCondition())
            {
                DoEvent(param: 0);
            }

            yield return Wait.Frame;
        }
    }

    /// <summary>Whether the boss's health has fallen below the next mark.</summary>
    public override bool CheckCondition() => LowestMarkPassed() != null;

    /// <summary>The lowest of the marks from the next one on that the boss's health has passed, or null if it has passed none.</summary>
    private int? LowestMarkPassed()
    {
        if (!isEnable || !boss.Exists())
        {
            return null;
        }

        float part = boss.status.health / boss.MaxHp();
        int mark = index;
        while (mark < health.Length && part < health[mark])
        {
            mark++;
        }

        return mark > index ? mark - 1 : null;
    }

    /// <summary>
    /// Lets the group of the next mark join. If a hit has passed several marks at once, it is that of the lowest, and the groups of the others never come.
    /// </summary>
    public override void DoEvent(int param)
    {
        Log.Info("LoadUnitEvent");
        index = LowestMarkPassed() ?? index;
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

    /// <summary>The units that the map has made for a group of points.</summary>
    private static List<Node> UnitsOf(Node points) => Units.unitGroup.GetValueOrDefault(points.Name) ?? [];
}
