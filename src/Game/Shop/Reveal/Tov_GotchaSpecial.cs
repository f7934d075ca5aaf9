using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The entrance of one rare hero: a shadow is lowered on strings into the spotlight, and then the lights come up.</summary>
public sealed class Tov_GotchaSpecial : Component
{
    /// <summary>The colour of the whole figure before the lights come up.</summary>
    private static readonly Colour Shadow = new(0.09f, 0.06f, 0.14f, 1);

    public Animator animator;
    public Text heroName, heroExplain;
    public Picture element, heroImage, heroWorth, rays;

    /// <summary>The background beside the portrait, in the colour of the hero's element.</summary>
    public Picture ground;

    /// <summary>The colours of fire, light, water and dark.</summary>
    public Colour[] grounds = [];

    /// <summary>The place where the hero's figure hangs.</summary>
    public Node heroPos;

    /// <summary>The effects that only a hero of rank S+ gets.</summary>
    public Node[] topRank = [];

    /// <summary>The hero's place among the results, counted from 1.</summary>
    [State]
    public int index;

    [State]
    public Action? closed;

    /// <summary>The hero's figure.</summary>
    private Node? puppet;

    /// <summary>The pictures of which the figure consists, with their own colours.</summary>
    private (SpriteView Picture, Colour Own)[] parts = [];

    private int rank;

    /// <summary>Makes a hidden entrance that covers its parent.</summary>
    public static Tov_GotchaSpecial Make(Node parent) =>
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "GachaSpecial", parent)!.Get<Tov_GotchaSpecial>()!;

    /// <param name="heroId">The hero's id in the hero table.</param>
    /// <param name="heroElement">The hero's element, counted from 0.</param>
    public void SetHero(int heroId, int heroElement)
    {
        Tov_BookInfo? book = Tov_UserInfo.Instance.heroCollection.GetBookInfo(heroId);
        rank = RankLook.OfHero(heroId);
        heroName.Value = HeroPortrait.Name(heroId);
        heroExplain.Value = book == null ? "" : Tov_Language.STR_Data(book.explain);
        element.Sprite = HeroBadges.Element(heroElement);
        heroImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("uicharacterthumnail", $"{heroId}b");
        ground.Colour = grounds[heroElement];
        heroWorth.Sprite = HeroBadges.Rank(rank);
        rays.Sprite = RankLook.Rays(rank);
        Array.ForEach(topRank, part => part.SetActive(rank >= RankLook.SPlus));
        animator.SetFlag("lit", false);
        Node.SetActive(true);
        animator.Play("lower");
        HangPuppet(heroId);
        Tov_SoundManager.Play(SoundId.SpecialHero);
    }

    /// <summary>
    /// Shows the hero in its colours, at the end of the first clip or earlier when the player skips it. The strings disappear now, so the figure stands and
    /// has its shadow again.
    /// </summary>
    public void LightsUp()
    {
        if (animator.GetFlag("lit"))
        {
            return;
        }

        animator.SetFlag("lit", true);
        Array.ForEach(parts, static part => part.Picture.Colour = part.Own);
        puppet?.GetBelow<Animator>()?.SetFlag("victory", true);
        Tov_SoundManager.Play(RankLook.Sound(rank));
    }

    /// <summary>Acts on a press. The first one brings the lights up, the next one closes the entrance.</summary>
    public void GoOn()
    {
        if (animator.GetFlag("lit"))
        {
            Close();
        }
        else
        {
            LightsUp();
        }
    }

    public void Close()
    {
        Node.SetActive(false);
        closed?.Invoke();
    }

    private void HangPuppet(int heroId)
    {
        puppet?.Destroy();
        puppet = Tov_AssetLoader.Instance.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroPos);
        if (puppet != null)
        {
            HeroPortrait.Pose(puppet, "idle");
            HeroPortrait.UseCloseUpPictures(puppet, heroId);
        }

        parts = [.. (puppet?.GetAllBelow<SpriteView>() ?? []).Select(static picture => (picture, picture.Colour))];
        foreach ((SpriteView picture, _) in parts)
        {
            // A figure that hangs on strings has no shadow under its feet.
            bool isGroundShadow = picture.Node.Name == "character_shadow";
            picture.Colour = isGroundShadow ? Colour.Clear : Shadow;
        }
    }
}
