using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows bubbles over units, in which they say what they think of the battle. It lives as long as the program, and the battle's screen gives it a
/// place.
/// </summary>
public sealed partial class Tov_BubbleManager : kISingleton<Tov_BubbleManager>
{
    /// <summary>The game seconds of a battle before any hero speaks without a reason. One with a long way to go may do so at once.</summary>
    private const float FirstTime = 15;

    // The least and the most game seconds until somebody speaks again, and the most until somebody with a long way to go does.
    private const float ShortestPause = 3, LongestPause = 15, LongestPauseOnWay = 9;

    /// <summary>The distance from its target, in world units, at which a unit has a long way to go.</summary>
    private const float FarAway = 12;

    /// <summary>
    /// The occasions on which somebody speaks, though on some nobody does. A bubble shows longer in the lobby than in a battle. Soldiers only speak when they
    /// are rescued or flee.
    /// </summary>
    public enum State
    {
        lobby = 0,
        gameStart = 1,
        inGame = 2,
        enemyRetreat = 3,
        bossMsg = 4,
        rescue = 5,
        selectHero = 6,
        heroLevelUp = 7,
        heroGradeUp = 8,
        heroOverpower = 9,
        move = 10,
        getItem = 11,
        enemyHeroIn = 12,
        enemyHeroDie = 13,
        bossDie = 14,
        bossIn = 15,
        heroSkill = 16,
        pvpmatch = 17,
    }

    // Game seconds until the next bubble: of any hero, of the boss, and of somebody with a long way to go.

    [State]
    public float bubleTime = FirstTime;

    [State]
    public float bossBubleTime;

    [State]
    public float moveBubbleTime;

    /// <summary>Whether the boss speaks now and then. Only <see cref="BossStartBubble"/> turns that on, and no battle calls it.</summary>
    [State]
    public bool bossbubble;

    /// <summary>The parent of the bubbles.</summary>
    [State]
    public Node? gameUI;

    /// <summary>The bubble that was made last, for <see cref="DestroyLastBubble"/>.</summary>
    [State]
    public Node? lastObject;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>Lets the times of a new battle begin.</summary>
    public void Reset()
    {
        bossbubble = false;
        bubleTime = FirstTime;
        moveBubbleTime = bossBubleTime = 0;
    }

    /// <summary>Lets somebody speak if it is time. Screens with <see cref="HeroSlotsUI"/> call it in each frame of a fight.</summary>
    public void CheckBubble()
    {
        RandomBubble();
        if (bossbubble)
        {
            BossRandomBubble();
        }

        MoveBubble();
    }

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    /// <summary>One of some units by chance, or null if there are none.</summary>
    private static T? Any<T>(T[] units)
        where T : class => units.Length == 0 ? null : units[Chance.Whole(0, units.Length)];

    /// <summary>One of the player's units by chance, or null if none is left. The dead, who lie on the field for a while, say nothing.</summary>
    private static Tov_Soldier? AnyOfArmy() => Any(Array.FindAll(Units.GetUnits(Tov_SideLayer.Player), static unit => !unit.isDead));

    /// <summary>Picks any unit of the player now and then, which speaks if it is a hero.</summary>
    private void RandomBubble()
    {
        if (bubleTime > 0)
        {
            bubleTime -= Stage.Clock.Delta;
            return;
        }

        Show(AnyOfArmy(), State.inGame);
        bubleTime = SomePause();
    }

    /// <summary>A random number of game seconds until somebody speaks again.</summary>
    private static float SomePause(float longest = LongestPause) => Chance.Between(ShortestPause, longest);

    /// <summary>Picks any unit of the player, which speaks if it is a hero with a long way to go to its target.</summary>
    private void MoveBubble()
    {
        if (Tov_SceneController.Instance.SceneEnd)
        {
            return;
        }

        if (moveBubbleTime > 0)
        {
            moveBubbleTime -= Stage.Clock.Delta;
        }
        else if (AnyOfArmy() is { } unit && HasLongWay(unit))
        {
            Show(unit, State.move);
            moveBubbleTime = SomePause(LongestPauseOnWay);
        }
    }

    private static bool HasLongWay(Tov_Soldier unit) =>
        unit.targetObject is { } target && target.Exists() && MathF.Abs(target.Position.X - unit.Node.Position.X) > FarAway;

    /// <summary>Lets the boss speak now and then.</summary>
    private void BossRandomBubble()
    {
        if (bossBubleTime > 0)
        {
            bossBubleTime -= Stage.Clock.Delta;
        }
        else if (Units.GetBossUnit() is { } boss)
        {
            Show(boss, State.bossMsg);
            bossBubleTime = SomePause();
        }
    }
}
