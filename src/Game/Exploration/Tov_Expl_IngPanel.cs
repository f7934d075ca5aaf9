using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A chapter whose expedition is out: the heroes on their way, the time left, and a box for each leg of the road.</summary>
public sealed class Tov_Expl_IngPanel : Component
{
    public Picture land;
    public Text expName;

    /// <summary>The places of the three walking figures.</summary>
    public Node[] heroPos = [];

    /// <summary>The part of the road that lies behind them.</summary>
    public Picture road;

    /// <summary>The boxes at the ends of the legs, as they look before the heroes have come there.</summary>
    public Node[] boxClosed = [];

    /// <summary>What was in the boxes, for those that the heroes have reached.</summary>
    public RewardCell[] boxOpen = [];

    public Countdown remainTime;
    public Node btnComplete, btnCancel;

    private readonly List<Node> figures = [];
    private Tov_ExploreInfo? expedition;

    /// <summary>The minutes that each leg of the road takes.</summary>
    private int[] legMinutes = [];

    /// <summary>The number of finished legs that the boxes show, or -1 before they have shown any.</summary>
    private int shownLegs;

    /// <summary>At the end of each leg lies a box.</summary>
    private int LegCount => boxOpen.Length;

    public void SetInfo(Tov_ExploreInfo info, ExploreData.Param row)
    {
        expedition = info;
        legMinutes = row.time;
        shownLegs = -1;
        land.Sprite = ExpeditionLook.Land(info.chapter);
        expName.Value = ExpeditionLook.Name(info.chapter);
        remainTime.Run(info.endTime, static left => Tov_Language.STR("value_map_expolation_remain", $"\n{left}"));
        ShowHeroes(info);
        ShowProgress(info);
    }

    /// <summary>Tells about a box that is still closed.</summary>
    public void TellOfBox() => Popups.Toast(Tov_Language.STR("value_map_expolation_box"));

    protected override void OnUpdate()
    {
        // Once the reward is collected, the panel stays as it is behind the popup.
        if (expedition is { HasSetOut: true })
        {
            ShowProgress(expedition);
        }
    }

    /// <summary>The number of legs that the heroes have walked, with the part of the present one as a fraction.</summary>
    private double LegsWalked(TimeSpan left)
    {
        double minutesSinceLegBegan = legMinutes.Sum() - left.TotalMinutes;
        double legs = 0;
        foreach (int leg in legMinutes)
        {
            legs += Math.Clamp(minutesSinceLegBegan / leg, 0, 1);
            minutesSinceLegBegan -= leg;
        }

        return legs;
    }

    private void ShowHeroes(Tov_ExploreInfo info)
    {
        figures.ForEach(static figure => figure.Destroy());
        figures.Clear();
        foreach ((Node place, Tov_InvenHeroData? hero) in heroPos.Zip(info.Heroes))
        {
            string? template = hero?.heroId.ToString(CultureInfo.InvariantCulture);
            if (template != null && Tov_AssetLoader.Instance.InstantiateFromFile("hero", template, place) is { } figure)
            {
                figures.Add(figure);
            }
        }
    }

    /// <summary>Fills the road. When another leg is finished, it opens that leg's box, and at the end it lets the heroes cheer.</summary>
    private void ShowProgress(Tov_ExploreInfo info)
    {
        bool isBack = info.IsBack(Stage.Clock.Now);
        double legs = isBack ? LegCount : LegsWalked(info.endTime - Stage.Clock.Now);
        road.Fill = (float)(legs / LegCount);
        if ((int)legs == shownLegs)
        {
            return;
        }

        shownLegs = (int)legs;
        ShowBoxes(info, isBack);
        btnComplete.SetActive(isBack);
        btnCancel.SetActive(!isBack);
        foreach (Node figure in figures)
        {
            // The animator keeps a flag until it is taken away, so a figure would go on walking while it cheers.
            figure.GetBelow<Animator>()?.SetFlag("walk", false);
            HeroPortrait.Pose(figure, isBack ? "victory" : "walk");
        }

        if (isBack)
        {
            remainTime.Stop(Tov_Language.STR("value_map_expolation_complete"));
        }
    }

    /// <summary>Opens the boxes of the finished legs. An empty one just vanishes.</summary>
    private void ShowBoxes(Tov_ExploreInfo info, bool isBack)
    {
        foreach ((int i, Tov_ExploreInfo.Reward reward) in info.rewards.Index())
        {
            bool isFound = i < shownLegs && reward.type != 0;
            boxClosed[i].SetActive(i >= shownLegs);
            boxOpen[i].Node.SetActive(isFound);
            if (isFound)
            {
                boxOpen[i].Show((Tov_Property)reward.type, reward.count, isBack ? RewardState.Ready : RewardState.Plain);
            }
        }
    }
}
