using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tower with the five floors around the next one, and beside it the squad and the start.</summary>
public sealed class Tov_TowerMainPage : Tov_TowerPage
{
    /// <summary>The place in the list of the floor that is played next. Two floors lie below it, and two above.</summary>
    private const int Middle = 2;

    private const string NameColour = "#353a3f", LimitColour = "#ffffff";

    /// <summary>The seconds until the sound of a cleared floor, and from there to its star.</summary>
    private const float SoundDelay = 3, StarDelay = 1;

    /// <summary>The seconds that the clip of a floor takes.</summary>
    private const float ClipTime = 0.55f;

    /// <summary>
    /// Positions of the list, from 0 at its lower end to 1 at its upper one. Near the ground the lowest places of the list are empty, so that the floors stand
    /// at its upper end. Farther up the next floor stands in the middle, and near the top the list shows its upper end.
    /// </summary>
    private const float NearGround = 0.9f, Centred = 0.5f;

    /// <summary>How far the list moves in a frame when the next floor is shown.</summary>
    private const float RiseStep = 0.05f;

    public Tov_HeroIcon_F[] heroIcon = [];
    public SquadStrength strength;
    public Text modeName, heroLimit;

    /// <summary>Says for which power the next floor is made.</summary>
    public Text powerNeeded;

    /// <summary>The number of cleared floors, and that of all floors.</summary>
    public Text progress;

    public Picture progressGauge;

    /// <summary>The number of plays that are left today.</summary>
    public Text ticketCount;

    /// <summary>The words above that number. All element towers share their plays.</summary>
    public Text playsLabel;

    /// <summary>The two looks of the start button: for a free play, and with a price in gems.</summary>
    public Node playIcon, gemIcon;

    public Text gemCount;
    public Button btnPlay;

    /// <summary>Says on the start button why no fight can be started, while that is so.</summary>
    public Text whyPale;

    /// <summary>The picture that takes the place of the top floor once that is cleared.</summary>
    public Node maxFloor;

    /// <summary>The clouds that hide the lower end of the list when there are more floors below.</summary>
    public Node clouds;

    public ScrollView floorScroll;

    /// <summary>The floors in view, from the lowest up.</summary>
    public Tov_TowerFloorUI[] floorList = [];

    /// <summary>The scroll position of the list of floors, from 0 at its lower end to 1 at its upper end.</summary>
    private float ScrollPosition
    {
        get => floorScroll.Normalised.Y;
        set => floorScroll.Normalised = new Vector2(0, value);
    }

    public override void Open()
    {
        base.Open();
        SetSlot();
        SetTopInfo();
        ShowPlays();
    }

    public void SetSlot()
    {
        HeroIcons.Show(heroIcon, Towers.Squad.Heroes);
        strength.Show(Towers.Squad);
        powerNeeded.Value = Towers.PlayFloorData() is { } next ? SquadStrength.Compare(next.floorData.power, Towers.Squad, Ink.Loss) : "";
    }

    /// <summary>Shows how far the player is, with the floors around the next one. After a victory it shows first how that floor is cleared.</summary>
    public void SetTopInfo()
    {
        Tov_TowerInfo tower = Towers.TowerInfo();
        modeName.Value = Tov_Language.STR_C("value_Tower_mode", NameColour, Towers.TowerName);
        heroLimit.Node.Parent!.SetActive(!Towers.IsNormalTower);
        heroLimit.Value = Towers.IsNormalTower ? "" : Tov_Language.STR_C("value_Tower_hero_limit", LimitColour, ElementName);
        progress.Value = Format.Fraction(tower.floor, tower.MaxTowerFloor);
        progressGauge.Fill = tower.floor / (float)tower.MaxTowerFloor;
        ShowFloors(tower);
        if (Towers.clearFloor)
        {
            Towers.clearFloor = false;
            ScrollPosition = 0;
            StartRoutine(ShowClear(tower.floor));
        }
        else
        {
            ScrollPosition = PositionFor(Towers.playFloor, tower.MaxTowerFloor);
        }
    }

    /// <summary>Shows the floors around the next one. After a victory they look as they did before it, unless it was on the top floor.</summary>
    private void ShowFloors(Tov_TowerInfo tower)
    {
        maxFloor.SetActive(Towers.IsAtTop);
        int lowest = Towers.playFloor - Middle;
        clouds.SetActive(lowest > 1);

        // Once the top floor is cleared, the picture stands in its place.
        int highest = Towers.IsAtTop ? tower.MaxTowerFloor - 1 : tower.MaxTowerFloor;
        foreach ((int place, Tov_TowerFloorUI item) in floorList.Index())
        {
            int floor = lowest + place;
            item.Node.SetActive(floor >= 1 && floor <= highest);
            if (item.Node.ActiveSelf)
            {
                item.SetFloor(floor, justCleared: Towers.clearFloor);
                item.actionInfo = OnFloorInfo;
            }
        }
    }

    /// <summary>The scroll position at which the next floor can be seen.</summary>
    private static float PositionFor(int floor, int highest)
    {
        if (Towers.IsAtTop)
        {
            // The next floor would lie above the top. The picture takes the top floor's place, so the list shows only the floor below it, at its lower end.
            return 0;
        }

        if (floor <= Middle)
        {
            return NearGround;
        }

        return floor > highest - Middle ? 1 : Centred;
    }

    public void OnFloorInfo(int floor) => MenuUI?.ChangePage(Tov_TopMenuUI.Page.floorInfo, floor);

    public override void Close()
    {
        StopRoutines();
        base.Close();
    }

    /// <summary>Shows the plays that are left, and what the next fight costs. Only the normal tower can be played for gems.</summary>
    private void ShowPlays()
    {
        int plays = Towers.TowerInfo().playCount;
        bool costsGems = plays <= 0 && Towers.IsNormalTower && !Towers.IsAtTop;
        ticketCount.Value = Format.Number(plays);
        playsLabel.Value = Tov_Language.STR_UI(Towers.IsNormalTower ? "Text_tower_plays" : "Text_tower_plays_shared");
        bool canPay = plays > 0 || costsGems;
        btnPlay.Get<ButtonLook>()!.Show(ready: canPay && !Towers.IsAtTop);
        whyPale.Value = Tov_Language.STR(Towers.IsAtTop ? "value_Tower_all_cleared" : "value_Tower_no_plays");
        playIcon.SetActive(!costsGems);
        gemIcon.SetActive(costsGems);
        gemCount.Node.SetActive(costsGems);
        gemCount.Value = Format.Number(Towers.GemPrice);
    }

    /// <summary>Shows the last victory: the floor gets its star, the view rises, and the next floor opens.</summary>
    private IEnumerator<Wait> ShowClear(int cleared)
    {
        yield return Wait.Seconds(SoundDelay);
        Tov_SoundManager.Play(SoundId.FloorCleared);
        yield return Wait.Seconds(StarDelay);
        if (Towers.IsAtTop)
        {
            Flourish.Confetti(maxFloor);
            yield break;
        }

        // The cleared floor lies just below the next one.
        floorList[Middle - 1].SetAnimClear();
        yield return Wait.Seconds(ClipTime);

        // From the first floor the second one can be seen already. Otherwise the view rises to the middle, even near the top, where the next visit shows the
        // upper end.
        if (cleared > 1)
        {
            for (float position = ScrollPosition; position < Centred; position += RiseStep)
            {
                ScrollPosition = position + RiseStep;
                yield return Wait.Frame;
            }
        }

        floorList[Middle].SetAnimOpen();
    }
}
