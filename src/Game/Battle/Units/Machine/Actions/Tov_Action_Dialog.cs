namespace Hollin.TovRPG;

/// <summary>Waits until the player has closed a number of a story's lines. Reserved: only the unused <see cref="Tov_Fsm_Story"/> has this action.</summary>
public sealed class Tov_Action_Dialog : kAction
{
    /// <summary>The number of lines.</summary>
    public int maxActionStep;

    /// <summary>The number of lines that the player has closed.</summary>
    public int curActionStep;

    public override void OnEnter()
    {
        if (Tov_TutorialManager.Instance.StoryUI is { } story)
        {
            story.actionClosetBox = CloseDialog;
        }
    }

    public void CloseDialog()
    {
        curActionStep++;
        if (curActionStep == maxActionStep)
        {
            Finish();
        }
    }
}
