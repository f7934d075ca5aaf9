using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Starts the little fight on the title's stage.</summary>
public sealed class Tov_TitleSceneController : kISingleton<Tov_TitleSceneController>
{
    /// <summary>Game seconds that the units wait, while the curtain opens.</summary>
    private const float StartDelay = 1;

    /// <summary>The units, in the order in which they set off.</summary>
    public List<Tov_Fsm> activeSFsm = [];

    /// <summary>Sends the units off, one in each frame.</summary>
    public IEnumerator<Wait> ReadyStart()
    {
        yield return Wait.Seconds(StartDelay);
        foreach (Tov_Fsm machine in activeSFsm.Where(static machine => machine.Node.IsActive))
        {
            machine.SetCurState("move");
            yield return Wait.Frame;
        }
    }

    protected override void OnStarted()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        activeSFsm.ForEach(machine => units.AddUnit(machine.Node, hero: machine.Get<Tov_Soldier_Hero>() != null));

        // The title has no enemy heroes.
        foreach (Node unit in units.playerSoldiers.Concat(units.playerHeros).Concat(units.enemySoldiers).Where(static unit => unit.IsActive))
        {
            unit.Get<Tov_Soldier>()!.SetSoldier();
        }

        StartRoutine(ReadyStart());
    }
}
