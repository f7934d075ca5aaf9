using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// One thing that the player does again and again. It may read the client's state to decide, but it acts only through <see cref="Hands"/>.
/// </summary>
internal abstract class Habit(Visit visit)
{
    /// <summary>
    /// A guide mission that leads to this place makes the player follow the habit outside its usual time. <see cref="Visit"/> lists the habits for which
    /// that holds.
    /// </summary>
    public virtual GuidePlace Place => GuidePlace.None;

    /// <summary>The stages that must be won before the game offers it.</summary>
    public virtual int OpensAfter => 0;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    protected static Tov_Data Data => Tov_Data.Instance;

    protected Visit Visit => visit;

    protected Hands Hands => visit.Hands;

    protected Ways Ways => visit.Ways;

    /// <summary>Does it once.</summary>
    public abstract void Follow();

    /// <summary>Fights the battle that a button begins, and tells whether it was won.</summary>
    /// <param name="start">The button.</param>
    /// <param name="opponent">How hard the battle is, as <see cref="BattleRecord.Opponent"/> counts it.</param>
    protected bool Fight(string start, double opponent = 0)
    {
        long ownedBefore = Earnings.Owned();
        Tov_GameManager.Scene home = Hands.Scene;
        Hands.TapUntil(start, () => Hands.Scene != home || Tov_MainUI.InstanceOrNone is { gameStart: true });
        return FightAndNote(home, ownedBefore, opponent);
    }

    /// <summary>Fights a battle that is beginning.</summary>
    /// <param name="home">The scene to which it leads back.</param>
    protected bool Fight(Tov_GameManager.Scene home) => FightAndNote(home, Earnings.Owned(), opponent: 0);

    /// <summary>Fights a battle and writes it into the diary, with the worth of what it has brought.</summary>
    private bool FightAndNote(Tov_GameManager.Scene home, long ownedBefore, double opponent)
    {
        DateTime begun = Hands.Stage.Clock.Now;
        bool won = new Fighter(Hands, visit.IsKeen).Fight(home);
        double seconds = (Hands.Stage.Clock.Now - begun).TotalSeconds;
        visit.Diary.CountBattle(GetType().Name, new BattleRecord(won, seconds, Earnings.Owned() - ownedBefore, opponent));
        return won;
    }
}
