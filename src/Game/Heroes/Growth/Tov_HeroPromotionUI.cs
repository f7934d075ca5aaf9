using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives a hero who has reached the cap of its grade the next star, for gold and stones of its element.</summary>
public sealed class Tov_HeroPromotionUI : Component
{
    /// <summary>The seconds in which the star rises and lands.</summary>
    private const float EffectTime = 1;

    /// <summary>The text that tells how many more levels the hero can reach after the promotion.</summary>
    public Text promotionInfo;

    public Picture curGrade, nextGrade;

    /// <summary>The price in stones and in gold.</summary>
    public CostTag materialInfo, costNum;

    public ButtonLook btnPromotion;
    public HeroFigure figure;

    /// <summary>The star that rises and lands.</summary>
    public Node gradeUpEffect;

    /// <summary>The colour of the light in which the hero cheers.</summary>
    public Colour light;

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>Whether a promotion is under way, from the confirmation until the result shows.</summary>
    [State]
    public bool runPromotion;

    /// <summary>Runs when the effect has ended, before the result shows.</summary>
    [State]
    public Action? GradeUPApply;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Says how many more levels a hero can reach after the next promotion.</summary>
    public static string GainLine(Tov_InvenHeroData hero)
    {
        HeroGrowth promoted = hero.Growth with { Grade = hero.grade + 1 };
        return $"{Tov_Language.STR("value_memu_maxlevel")} {Format.Gain(promoted.MaxLevel - hero.Growth.MaxLevel)}";
    }

    /// <summary>Shows what the next star brings and costs.</summary>
    public void SetPromotionUI(Tov_InvenHeroData hero)
    {
        heroData = hero;

        // The prices stand in the order of the grades from which a hero is promoted.
        GradeUpMaterial.Param? prices = Tov_Data.Instance.GetGradeUpParam(hero.worth);
        int stones = prices?.mcount.ElementAtOrDefault(hero.grade) ?? 0;
        int gold = prices?.cost.ElementAtOrDefault(hero.grade) ?? 0;
        promotionInfo.Value = GainLine(hero);
        curGrade.Sprite = HeroBadges.Stars(hero.grade);
        nextGrade.Sprite = HeroBadges.Stars(hero.grade + 1);
        materialInfo.Show(hero.Stone, stones);
        costNum.Show(Tov_Property.GoldCoin, gold);
        btnPromotion.Show(ready: materialInfo.CanAfford && costNum.CanAfford);
    }

    /// <summary>Asks whether to promote the hero, or says what is missing.</summary>
    public void PromotionRun()
    {
        if (runPromotion)
        {
            return;
        }

        if (!costNum.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR("NET_NOT_ENOUGH_GOLD"));
        }
        else if (!materialInfo.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughMaterials));
        }
        else
        {
            Popups.Open<Tov_Popup_GradeUpConfirm>(popup =>
            {
                popup.heroData = heroData;
                popup.needCount = materialInfo.Count;
                popup.cost = costNum.Count;
                popup.actionOk = ReqGradeUp;
            });
        }
    }

    /// <summary>Promotes the hero, after the player has agreed.</summary>
    public void ReqGradeUp()
    {
        Tov_InvenHeroData hero = heroData;
        runPromotion = true;
        this.Ask(
            new Tov_NetGradeUp
            {
                data = new()
                {
                    general_idx = hero.invenKey,
                    material_list = [new() { item_key = (int)hero.Stone, item_count = materialInfo.Count }],
                },
            },
            apply: answer => Apply(hero, answer),
            show: _ => StartRoutine(GaugeRunAnim()),
            failed: _ => runPromotion = false);
    }

    protected override void OnDisabled()
    {
        runPromotion = false;
        gradeUpEffect.SetActive(false);
    }

    private static void Apply(Tov_InvenHeroData hero, Tov_NetGradeUp.ResultInfo answer)
    {
        Player.gold = answer.now_money;
        Array.ForEach(answer.item_list, static item => Player.SetAmount((Tov_Property)item.item_key, item.item_count));
        Player.TakeGrowth(hero, answer.general_info);
        Player.missionManager.Count(MissionEvent.HeroPromoted);
    }

    /// <summary>Lets the star rise and the hero cheer, and then shows the result.</summary>
    private IEnumerator<Wait> GaugeRunAnim()
    {
        btnPromotion.Show(ready: false);
        gradeUpEffect.SetActive(true);
        figure.Cheer(light);
        Tov_SoundManager.Play(SoundId.Done);
        yield return Wait.Seconds(EffectTime);

        gradeUpEffect.SetActive(false);
        runPromotion = false;
        GradeUPApply?.Invoke();
        Popups.Open<Tov_Popup_GradeUp>(popup => popup.heroData = heroData);
    }
}
