using Stagecraft;

namespace Hollin.TovRPG;

// Reserved: no screen of the game shows these bubbles.
public sealed partial class Tov_BubbleManager
{
    /// <summary>The number of groups of pictures that belong to no event. Each has a template.</summary>
    private const int PictureGroups = 4;

    /// <summary>Sets the parent of the bubbles. Screens of battles set <see cref="gameUI"/> directly.</summary>
    public void Init(Node ui) => gameUI = ui;

    /// <summary>Lets the boss speak now and then from now on.</summary>
    public void BossStartBubble()
    {
        if (Units.GetBossUnit() != null)
        {
            bossbubble = true;
            bossBubleTime = SomePause();
        }
    }

    /// <summary>Lets the boss speak for the last time.</summary>
    public void BossDeadBubble()
    {
        if (Units.GetBossUnit() is { } boss)
        {
            bossbubble = false;
            Show(boss, State.bossDie);
        }
    }

    /// <summary>Lets the squad cheer when it sets off.</summary>
    public void StartRushBubble()
    {
        if (Units.GetLeaderUnit() is not { } leader)
        {
            return;
        }

        SetEventBubbleObject(Anchor(leader), "bubble_event_0", number: 0);
        Tov_Soldier[] heroes = Units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        for (int i = 0; i < Speakers; i++)
        {
            Show(Any(heroes), State.gameStart, aniType: Tov_BubbleObject.Cheers);
        }
    }

    /// <summary>Shows a text over somebody in the lobby.</summary>
    public void LobbyBubble(Node target, string msg, Node parent) =>
        Create("BubbleObject", target, parent)?.SetObject(msg, Tov_BubbleObject.Pops, LobbyTime);

    /// <summary>Shows one of the pictures of any of the four groups.</summary>
    public void SetBubbleObject(Node target) => Create($"bubble_{Chance.Whole(0, PictureGroups)}", target, gameUI)?.SetObject();

    /// <summary>Shows any picture of a group that belongs to an event.</summary>
    public void SetEventBubbleObject(Node target, string objectName) => Create(objectName, target, gameUI)?.SetEventObject();

    /// <summary>Shows a certain picture of such a group.</summary>
    public void SetEventBubbleObject(Node target, string objectName, int number) => Create(objectName, target, gameUI)?.SetEventObject(number);

    /// <summary>Shows a text that stays until somebody removes it.</summary>
    public void ShowBubbleMessage(Node target, string msg, Node parent, int aniType)
    {
        if (Create("BubbleObject", target, parent) is { } bubble)
        {
            bubble.SetObject(msg, aniType, showTime: 0);
            lastObject = bubble.Node;
        }
    }

    /// <summary>Removes the last bubble.</summary>
    public void DestroyLastBubble()
    {
        lastObject?.Destroy();
        lastObject = null;
    }
}
