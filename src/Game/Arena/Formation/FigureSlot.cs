using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of a squad on which the hero stands as a figure, above the sign of its element. Only <see cref="SetSlot"/> changes the figure.</summary>
public sealed class FigureSlot : Tov_SlotUI
{
    public Node place;
    public Picture element;

    /// <summary>The id of the hero whose figure stands here, or 0.</summary>
    private int shown;

    public override void SetSlot(Tov_InvenHeroData? hero, bool sound)
    {
        base.SetSlot(hero, sound);
        int heroId = isEmpty ? 0 : hero!.heroId;
        element.Node.SetActive(!isEmpty);
        if (heroId == shown)
        {
            return;
        }

        shown = heroId;
        HeroPortrait.Replace(heroId, place, "idle");
        if (!isEmpty)
        {
            element.Sprite = HeroBadges.Element(hero!.element);
        }
    }

    /// <summary>Does nothing. Other slots make the hero's card here, but this one shows a figure instead.</summary>
    protected override void OnCreated()
    {
    }
}
