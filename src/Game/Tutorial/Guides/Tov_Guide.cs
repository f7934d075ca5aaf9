namespace Hollin.TovRPG;

/// <summary>What happens between the lines of one sheet of dialogue.</summary>
/// <param name="stepper">Shows the lines.</param>
public class Tov_Guide(Tov_TutorialGuide stepper)
{
    /// <summary>The guide's <see cref="TutorialType"/>, which is also its sheet.</summary>
    public int type;

    /// <summary>Whether the guide has begun by <see cref="Restart"/>. Reserved: no guide asks for it.</summary>
    public bool restart;

    protected readonly Tov_TutorialGuide tutorialGuide = stepper;

    public virtual void SetType(int type) => this.type = type;

    /// <summary>Begins the main guide with its first line, whether or not the player has seen it before.</summary>
    public virtual void Restart() => tutorialGuide.NextStep();

    /// <summary>Goes on after the player has closed a line. Lines count from 1.</summary>
    public virtual void CloseDialog(int step)
    {
    }

    /// <summary>Goes on after the player has pressed what was circled after a line.</summary>
    public virtual void ButtonClick(int step)
    {
    }
}
