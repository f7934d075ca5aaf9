namespace Hollin.TovRPG;

/// <summary>Waits until the player has closed a number of lines.</summary>
public sealed class Tov_Action_Dialog : kAction
{
    public int maxActionStep;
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
        if (++curActionStep == maxActionStep)
        {
            Finish();
        }
    }
}
