using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Month;

/// <summary>
/// Fights a battle of any mode. Skills are cast automatically, or by hand as soon as they are charged if the mode or the guide wants that.
/// </summary>
/// <param name="hands">The player's hands.</param>
/// <param name="hurries">Whether to switch the higher speed on.</param>
internal sealed class Fighter(Hands hands, bool hurries)
{
    /// <summary>The seconds between two looks at the battle.</summary>
    private const float Glance = 0.4f;

    /// <summary>The seconds after which something must be wrong with the battle.</summary>
    private const float Endless = 420;

    private static Tov_SceneController? Conductor => Tov_SceneController.InstanceOrNone;

    /// <summary>Whether skills may be cast automatically. A mission of the guide asks for skills that are cast by hand.</summary>
    private static bool MayCastAutomatically => !Wishes.Include(MissionEvent.SkillCast);

    /// <summary>Fights the battle that is beginning, goes back to the scene <paramref name="home"/>, and returns whether the battle was won.</summary>
    public bool Fight(Tov_GameManager.Scene home)
    {
        hands.Await("the battle", static () => Conductor != null);
        for (float time = 0; Conductor is not { bWillEnd: true }; time += Glance)
        {
            if (time > Endless)
            {
                throw hands.DeadEnd("is in a battle that doesn't end");
            }

            hands.Pass(Glance);
            if (!hands.ReadOn() && Conductor is { bStart: true, gameUI: { } screen } conductor)
            {
                hands.TouchFirst(WorthTouching(conductor, screen));
            }
        }

        return LeaveResult(home);
    }

    /// <summary>The buttons that the player wants to touch now, the most urgent one first.</summary>
    private IEnumerable<Node?> WorthTouching(Tov_SceneController conductor, Tov_GameUI screen)
    {
        yield return (screen as Tov_ScenarioUI)?.goButton.Node;

        // The arena and the towers remember a speed of their own.
        bool isFast = screen switch
        {
            DuelUI duel => duel.bSpeedUp,
            Tov_TopGameUI tower => tower.bSpeedUp,
            _ => conductor.AutoSpeed,
        };
        if (hurries && !isFast)
        {
            yield return screen.Node.FindBelow("speed");
        }

        if (conductor.AutoPlay != MayCastAutomatically)
        {
            yield return screen.Node.FindBelow("auto");
        }

        if (!conductor.AutoPlay && screen is HeroSlotsUI squad)
        {
            yield return Array.Find(squad.heroSlots, static slot => slot is { bActive: true, hero.waitSkill: true })?.heroButton.Node;
        }
    }

    /// <summary>Leaves the result for the scene from which the battle came, and tells whether it was won.</summary>
    private bool LeaveResult(Tov_GameManager.Scene home)
    {
        bool won = false;
        hands.Repeat("the way out of the battle", () => hands.Scene == home, () =>
        {
            hands.Pass(Glance);
            Node? exit = hands.Stage.Find<Tov_ResultUI>()?.btnNext
                ?? hands.Find("GameOverUI/paper/back")
                ?? hands.Find("exit");
            if (!hands.ReadOn() && hands.CanTouch(exit))
            {
                won = hands.Stage.Find<Tov_ResultUI>() != null || hands.Find("won") != null;
                hands.TouchFirst(exit);
            }
        });
        hands.Await("the menu after the battle", () => home != Tov_GameManager.Scene.Main || Tov_MainUI.InstanceOrNone?.curMenu != null);
        return won;
    }
}
