using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The airship above the map, which marks the stage at which the map opens. After a victory at the newest stage it sails on to the next one, once, and if that
// lies on the next page, the map turns with it.
public sealed partial class Tov_MapMenuUI
{
    /// <summary>The seconds until the airship sets off, and those for which its animation gets the signal.</summary>
    private const float TimeToSetOff = 0.5f, SignalTime = 0.2f;

    /// <summary>
    /// The seconds for which the map waits until the airship is at the next stage, or has left the land after its last stage. The content builder's AirshipGraph
    /// makes both flights a little shorter.
    /// </summary>
    private const float TimeToNextStage = 1.5f, TimeToLandsEnd = 2.2f;

    /// <summary>The airship. It moves with the strip, and the land's animation moves its hull.</summary>
    public Node ship;

    [State]
    public Animator? shipAnim;

    /// <summary>What the airship does at present. Turning a page stops it, but one that was leaving its land comes to the next one at once.</summary>
    private Routine? sailing;

    /// <summary>Whether the stage that was played last is the last one of its land, from which the airship sails to the next land.</summary>
    private static bool LeavesLand => (Campaign.lastPlayStage + 1) % Campaign.StageCountInChapter == 0;

    /// <summary>Lets a press on the land count while the airship is under way, since nobody should have to wait for it.</summary>
    protected override void OnUpdate()
    {
        Tov_ChapterUI page = chapterUI[curChapter];
        Node? pressed = page.moveShip && Stage.Input.WentDown ? Stage.Input.Selected : null;
        if (pressed == null || pressed.GetAbove<Tov_ChapterUI>() != page)
        {
            return;
        }

        // Now the stages of this land can be chosen.
        page.moveShip = false;
        if (!LeavesLand)
        {
            return;
        }

        if (pressed.Get<Tov_StageUI>() == null)
        {
            // The player has pressed no stage, and only wants to go on.
            GoToNextLand();
        }
        else
        {
            // The player wants to play here, so the map stays, and the airship with it.
            sailing?.Stop();
            PutShip(page, Campaign.StageCountInChapter - 1);
        }
    }

    /// <summary>Shows the airship on a chapter's page. After a victory at the newest stage it goes on to the next one.</summary>
    private void SetShip(int chapter)
    {
        sailing?.Stop();

        // The airship sails after every victory on that stage, and not only after the first one there.
        int open = Campaign.CurOpenStage;
        bool isAtNewestVictory = open > 0 && open == Campaign.lastPlayStage + 1;
        bool hasNextStage = open < Campaign.scenarioInfos.maxStageNum;

        // Whoever has won the stage, lost it when it was repeated and now wants to change the squad stays there.
        bool sails = Campaign.isVictoryNew && isAtNewestVictory && hasNextStage && !Campaign.opensSquad;
        Campaign.isVictoryNew = false;
        chapterUI[chapter].moveShip = sails;
        sailing = StartRoutine(Sail(chapter, sails));
    }

    /// <summary>Puts the airship to the stage at which the map opens, and lets it go on to the next one if it sails.</summary>
    private IEnumerator<Wait> Sail(int chapter, bool sails)
    {
        Tov_ChapterUI page = chapterUI[chapter];
        ship.SetActive(false);
        yield return Wait.Until(() => page.land.Exists());

        PutShip(page, Math.Max(Campaign.CurSelectStage, 0) % Campaign.StageCountInChapter);
        if (!sails)
        {
            yield break;
        }

        yield return Wait.Seconds(TimeToSetOff);
        shipAnim!.SetFlag("next", true);
        yield return Wait.Seconds(SignalTime);
        shipAnim.SetFlag("next", false);
        if (!LeavesLand)
        {
            yield return Wait.Seconds(TimeToNextStage);
            page.moveShip = false;
            yield break;
        }

        yield return Wait.Seconds(TimeToLandsEnd);
        page.moveShip = false;

        // Turning the page stops the routine in this field. That would be the present one, so the field is emptied first.
        sailing = null;
        GoToNextLand();
    }

    /// <summary>Turns the map to the land after that of the last victory, unless the player has gone there already, and lets the airship follow.</summary>
    private void GoToNextLand()
    {
        TurnTo(Campaign.CurOpenStage / Campaign.StageCountInChapter);
        sailing = StartRoutine(Arrive());
    }

    /// <summary>Lets the airship come in on the next land, after it has left the one before.</summary>
    private IEnumerator<Wait> Arrive()
    {
        Tov_ChapterUI page = chapterUI[Campaign.CurOpenStage / Campaign.StageCountInChapter];
        yield return Wait.Until(() => page.land.Exists());
        PutShip(page, stage: 0);
        shipAnim!.Play("arrive");
    }

    /// <summary>Puts the airship beside a stage of a page. The stage counts from 0 on the page.</summary>
    private void PutShip(Tov_ChapterUI page, int stage)
    {
        ship.LocalPosition = new Vector2(deltaX * page.chapter, ship.LocalPosition.Y);
        ship.SetActive(true);
        shipAnim ??= ship.Get<Animator>()!;
        shipAnim.Graph = page.land!.ship;
        shipAnim.SetNumber("stage", stage);

        // A flight that was cut short may have left its signal.
        shipAnim.SetFlag("next", false);
        shipAnim.Play($"at{stage}");
    }
}
