using Stagecraft;

namespace Hollin.TovRPG;

// How the fight begins.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The seconds for which the start button is bright and pale in turn, and its opacity while it is pale.</summary>
    private const float BlinkTime = 0.3f, PaleAlpha = 0.45f;

    /// <summary>The seconds for which the banner shows.</summary>
    private const float ReadyTime = 1.6f;

    /// <summary>The button that sends the squad off.</summary>
    public Button goButton;

    /// <summary>The banner at the beginning of the fight.</summary>
    public Node? readyGo;

    /// <summary>Whether the squad is on its way.</summary>
    [State]
    public bool startGo;

    public override void GameStart()
    {
        base.GameStart();
        InitForces();
        StartRoutine(BlinkGo());
    }

    /// <summary>Shows the banner, and then sets the boss's gauge. The routine runs on the conductor.</summary>
    public IEnumerator<Wait> ReadyGo()
    {
        readyGo?.SetActive(true);
        yield return Wait.Seconds(ReadyTime);
        readyGo?.SetActive(false);
        if (Tov_UnitManager.Instance.GetBossUnit() is { } boss)
        {
            SetBossGauge(boss);
        }
    }

    /// <summary>Sends the squad off. The button does nothing until the squad is on the field.</summary>
    public void OnButtonGo()
    {
        if (Conductor.bStart)
        {
            Conductor.RushStart();

            // This event of the map would send the squad off by itself.
            Tov_EventManager.Instance.EventDisable("StartEvent");
        }
    }

    /// <summary>Hides the button when the squad sets off, and lets one of its heroes call out.</summary>
    public override void StartRush()
    {
        if (startGo)
        {
            return;
        }

        startGo = true;
        goButton.Node.SetActive(false);
        Tov_Soldier[] heroes = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        if (heroes.Length > 0)
        {
            Tov_Soldier caller = heroes[Chance.Whole(0, heroes.Length)];
            Tov_SoundManager.Instance.PlayVoice("drop", caller.anim.Node.Name);
        }
    }

    /// <summary>Offers the button again, for another fight.</summary>
    private void ResetStart()
    {
        startGo = false;
        goButton.Node.SetActive(true);
    }

    /// <summary>Lets the button blink until the squad sets off.</summary>
    private IEnumerator<Wait> BlinkGo()
    {
        Picture? picture = goButton.Get<Picture>();
        yield return Wait.Seconds(BlinkTime);
        for (bool turnsPale = true; !startGo && picture != null; turnsPale = !turnsPale)
        {
            picture.Colour = picture.Colour.WithAlpha(turnsPale ? PaleAlpha : 1);
            yield return Wait.Seconds(BlinkTime);
        }
    }
}
