using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Soldiers that are recruited while a battle runs.</summary>
public sealed class Tov_UnitSoldierManager
{
    /// <summary>Seconds between two recruits.</summary>
    public float coolTime = 1;

    public int maxUnitCount = 20;

    /// <summary>Seconds of the present wait that have passed.</summary>
    public float curCoolTime;

    /// <summary>By kind of soldier.</summary>
    public int[] unitCount = new int[3];

    public int curUnitCount;

    /// <summary>A recruit may come now.</summary>
    public bool addEnable;

    public void Init()
    {
        curCoolTime = 0;
        curUnitCount = 0;
        Array.Clear(unitCount);
        addEnable = true;
    }

    public bool AddSoldier(int index)
    {
        if (!addEnable)
        {
            return false;
        }

        addEnable = false;
        curCoolTime = 0;
        unitCount[index]++;
        curUnitCount++;
        Tov_UnitManager manager = Tov_UnitManager.Instance;
        manager.AddSoldier(index);
        manager.StartRoutine(AddCoolTime());
        return true;
    }

    public IEnumerator<Wait> AddCoolTime()
    {
        Clock clock = Stage.Current.Clock;
        Tov_GameUI? ui = Tov_SceneController.Instance.gameUI;
        float began = clock.Time;
        while (clock.Time - began < coolTime)
        {
            curCoolTime = clock.Time - began;
            ui?.SoldierCool(1 - (curCoolTime / coolTime));
            yield return Wait.Frame;
        }

        ui?.SoldierCoolEnd();
        addEnable = true;
    }
}
