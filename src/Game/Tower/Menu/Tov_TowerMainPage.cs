using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tower with the five floors around the next one, and beside it the squad and the start.</summary>
public sealed class Tov_TowerMainPage : Tov_TowerPage
{
    /// <summary>The place in the list of the floor that is played next.</summary>
    private const int Middle = 2;

    /// <summary>Seconds before the cleared floor's sound, from there to its star, and of each of the floors' clips.</summary>
    private const float SoundDelay = 3, StarDelay = 1, ClipTime = 0.55f;

    /// <summary>Scroll positions, from 0 at the lower end, and how far the view rises in a frame.</summary>
    private const float NearGround = 0.9f, Centred = 0.5f, RiseStep = 0.05f;

    public Tov_HeroIcon_F[] heroIcon = [];
    public SquadStrength strength;
    public Text modeName, heroLimit;

    /// <summary>The floors cleared, out of all.</summary>
    public Text progress;

    public Picture progressGauge;

    /// <summary>The plays left today.</summary>
    public Text ticketCount;

    /// <summary>The start button shows one of them: a free play, or its price.</summary>
    public Node playIcon, gemIcon;

    public Text gemCount;
    public Button btnPlay;

    /// <summary>Takes the place of the top floor once that is cleared.</summary>
    public Node maxFloor;

    /// <summary>They hide the tower's lower end when that isn't the ground.</summary>
    public Node clouds;

    public ScrollView floorScroll;

    /// <summary>From the lowest up.</summary>
    public Tov_TowerFloorUI[] floorList = [];

    private float Height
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
    }

    public void SetTopInfo()
    {
        Tov_TowerInfo tower = Towers.TowerInfo();
        modeName.Value = Tov_Language.STR_C("value_Tower_mode", "#353a3f", Towers.TowerName);
        heroLimit.Node.Parent!.SetActive(Towers.Element >= 0);
        heroLimit.Value = Towers.Element >= 0 ? Tov_Language.STR_C("value_Tower_hero_limit", "#ffffff", ElementName) : "";
        progress.Value = Format.Fraction(tower.floor, tower.MaxTowerFloor);
        progressGauge.Fill = tower.floor / (float)tower.MaxTowerFloor;

        maxFloor.SetActive(Towers.IsAtTop);
        clouds.SetActive(Towers.playFloor - Middle > 1);
        int highest = Towers.IsAtTop ? tower.MaxTowerFloor - 1 : tower.MaxTowerFloor;
        foreach ((int place, Tov_TowerFloorUI item) in floorList.Index())
        {
            int floor = Towers.playFloor - Middle + place;
            item.Node.SetActive(floor >= 1 && floor <= highest);
            if (item.Node.ActiveSelf)
            {
                item.SetFloor(floor, Towers.clearFloor);
                item.actionInfo = OnFloorInfo;
            }
        }

        if (Towers.clearFloor)
        {
            Towers.clearFloor = false;
            Height = 0;
            StartRoutine(ShowClear(tower.floor));
        }
        else
        {
            Height = HeightOf(Towers.playFloor, tower.MaxTowerFloor);
        }
    }

    /// <summary>How far the view is scrolled so that the floor that is played shows.</summary>
    private static float HeightOf(int floor, int highest)
    {
        if (Towers.IsAtTop)
        {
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

    private void ShowPlays()
    {
        int plays = Towers.TowerInfo().playCount;
        bool costsGems = plays <= 0 && Towers.SelectTowerType == 0 && !Towers.IsAtTop;
        ticketCount.Value = Format.Number(plays);
        btnPlay.Get<ButtonLook>()?.Show(!Towers.IsAtTop);
        playIcon.SetActive(!costsGems);
        gemIcon.SetActive(costsGems);
        gemCount.Node.SetActive(costsGems);
        gemCount.Value = Format.Number(Towers.GemPrice);
    }

    /// <summary>The floor that was just won gets its star; then the view rises, and the next floor opens.</summary>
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

        floorList[Middle - 1].SetAnimClear();
        yield return Wait.Seconds(ClipTime);
        for (float height = Height; cleared > 1 && height < Centred; height += RiseStep)
        {
            Height = height + RiseStep;
            yield return Wait.Frame;
        }

        floorList[Middle].SetAnimOpen();
    }
}
