using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A hero on the plain battle screen <see cref="ScenarioUI"/>. A press turns the button off, and it stays so, since nothing casts the skill. Reserved like that
/// screen: no template has one.
/// </summary>
public sealed class HeroButton : Component
{
    public Button btn;
    public Picture btnImg;
    public Picture hpGauge;
    public Picture coolGauge;

    /// <summary>The seconds from <see cref="SkillCast"/> until the button works again.</summary>
    public float coolTime;

    [State]
    public Tov_Soldier_Hero? hero;

    public void SetHero(Tov_Soldier_Hero hero, Sprite? face)
    {
        this.hero = hero;
        btnImg.Sprite = face;
        btn.Interactable = true;
    }

    /// <summary>Empties the gauge and fills it again, and then turns the button on. Reserved: nothing calls it.</summary>
    public void SkillCast() => StartRoutine(Recharge.Run(coolGauge, btn, coolTime, from: 0));

    public void Reset()
    {
        StopRoutines();
        hero = null;
        btn.Interactable = false;
    }

    protected override void OnStarted() => btn.Click.Add(() => btn.Interactable = false);

    protected override void OnUpdate()
    {
        if (hero.Exists())
        {
            hpGauge.Fill = hero.status.health / Math.Max(1, hero.MaxHp());
        }
    }
}

/// <summary>The button of the test battle (<see cref="DevScenes.TestUI"/>) that lets a hero cast at once, whatever its charge.</summary>
public sealed class SkillButton : Component
{
    public Button btn;
    public Picture skillCoolImg;

    /// <summary>The seconds until the button works again.</summary>
    public float coolTime;

    [State]
    public Tov_Soldier_Hero? hero;

    protected override void OnStarted() => btn.Click.Add(Cast);

    private void Cast()
    {
        if (hero.Exists())
        {
            hero.CastSkill();
            btn.Interactable = false;
            StartRoutine(Recharge.Run(skillCoolImg, btn, coolTime, from: 1));
        }
    }
}

/// <summary>A gauge that runs from one end to the other; then its button works again.</summary>
internal static class Recharge
{
    /// <param name="gauge">The gauge.</param>
    /// <param name="button">Its button.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="from">0 for a gauge that fills, 1 for one that empties.</param>
    public static IEnumerator<Wait> Run(Picture gauge, Button button, float seconds, float from)
    {
        for (float passed = 0; passed < seconds; passed += gauge.Stage.Clock.Delta)
        {
            gauge.Fill = MathF.Abs(from - (passed / seconds));
            yield return Wait.Frame;
        }

        gauge.Fill = 1 - from;
        button.Interactable = true;
    }
}
