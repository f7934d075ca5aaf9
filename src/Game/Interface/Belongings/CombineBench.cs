using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The bench on which five heroes or pieces are combined, with their slots, the gauge and the button. Its template is <c>menuui/combine-bench</c>.</summary>
public sealed class CombineBench : Component
{
    /// <summary>The object with the model of a slot's cell.</summary>
    public Node model;

    /// <summary>The places of the slots.</summary>
    public Node[] places = [];

    /// <summary>The light that shows once all slots are filled.</summary>
    public Node ready;

    /// <summary>The number of picks.</summary>
    public Text compCount;

    public Button okButton;

    /// <summary>The gauge that makes a better rank sure when it is full, and the hint that takes its place while there is none.</summary>
    public Node mileage, hint;

    public Text mileageNum;

    /// <summary>Tells the chance of a better rank, and what a full gauge changes about it.</summary>
    public Text odds;

    public Picture mileageGauge, mileagWorth;

    /// <summary>Puts a copy of the model into each place.</summary>
    public TCell[] MakeSlots<TCell>(Action<int> pressed)
        where TCell : Component => [.. places.Select((place, index) =>
        {
            Node slot = Stage.Copy(model.Children[0], place);
            slot.LocalPosition = Vector2.Zero;
            slot.GetBelow<Button>()?.Click.Add(() => pressed(index));
            return slot.Get<TCell>()!;
        })];

    public void ShowCount(int picks)
    {
        compCount.Value = Format.Fraction(picks, places.Length);
        ready.SetActive(picks == places.Length);
        okButton.Get<ButtonLook>()!.Show(picks == places.Length);
    }

    /// <param name="rank">The rank, counted from 0.</param>
    /// <param name="gauge">The gauge's state, or null to hide it.</param>
    /// <param name="outcome">What five of the rank may bring.</param>
    public void ShowGauge(int rank, (int Now, int Full)? gauge, CombineChance.Param outcome)
    {
        mileage.SetActive(gauge != null);
        hint.SetActive(gauge == null);
        if (gauge is var (now, full))
        {
            mileagWorth.Sprite = HeroBadges.Rank(rank);
            mileageNum.Value = Format.Fraction(now, full);
            mileageGauge.Fill = (float)now / full;
            odds.Value = Tov_Language.STR("value_menu_combine_odds", RankTexts.Name(outcome.better), Format.Percent(outcome.chance));
        }
    }
}
