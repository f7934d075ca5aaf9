using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets the player recruit soldiers during a battle, one a second. Reserved: the campaign only calls <see cref="Init"/>, and nothing calls the rest.
/// </summary>
public sealed class Tov_UnitSoldierManager
{
    /// <summary>The seconds between two recruits.</summary>
    public float coolTime = 1;

    /// <summary>The most recruits of a battle. Nothing checks it, not even <see cref="AddSoldier"/>.</summary>
    public int maxUnitCount = 20;

    /// <summary>The seconds since the last recruit.</summary>
    public float curCoolTime;

    /// <summary>The number of recruits so far of each of the three kinds.</summary>
    public int[] unitCount = new int[3];

    /// <summary>The number of all recruits so far.</summary>
    public int curUnitCount;

    /// <summary>Whether a recruit may come now.</summary>
    public bool addEnable;

    /// <summary>Forgets the recruits of the last battle.</summary>
    public void Init()
    {
        curCoolTime = 0;
        curUnitCount = 0;
        Array.Clear(unitCount);
        addEnable = true;
    }

    /// <summary>Recruits a soldier of one of the three kinds, unless the last one came too recently. Returns whether one came.</summary>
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

    /// <summary>Holds the next recruit back for <see cref="coolTime"/>, and shows on the screen how long.</summary>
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
