using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Announces a skill: the hero's card lands on a strip in the colour of its element. The player's come from the left, enemies from the right.</summary>
public sealed class SkillBanner : Component
{
    /// <summary>Seconds for which it shows.</summary>
    public float life = 1.5f;

    public Picture strip;
    public Picture portrait;
    public Picture icon;
    public Text skillName;
    public Text heroName;

    /// <summary>What the hero says; none on the large banner, below which a bubble has room.</summary>
    public Text? line;

    /// <summary>Mirrored for enemies.</summary>
    public Node side;

    /// <summary>Mirrored back, so that everybody can read them.</summary>
    public Node[] upright = [];

    /// <summary>Of fire, light, water and dark.</summary>
    public Colour[] colours = [];

    public void Show(Tov_Soldier_Hero hero)
    {
        int id = hero.unit.id;
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;
        portrait.Sprite = assets.GetSpriteFromFile("uicharacterthumnail", string.Create(CultureInfo.InvariantCulture, $"{id}b"));
        icon.Sprite = assets.GetSpriteFromFile("skillicon", string.Create(CultureInfo.InvariantCulture, $"skillactive_{id}"));
        icon.Node.SetActive(icon.Sprite != null);
        skillName.Value = Tov_Language.STR_Data(hero.skillMan?.ActiveSkill()?.skillName ?? "");
        heroName.Value = HeroPortrait.Name(id);
        strip.Colour = colours.ElementAtOrDefault((int)hero.unit.nation - 1) is { A: > 0 } own ? own : strip.Colour;
        if (hero.sideLayer == Tov_SideLayer.Enemy)
        {
            side.LocalScale = new Vector2(-1, 1);
            Array.ForEach(upright, static node => node.LocalScale = new Vector2(-1, 1));
        }

        line?.Value = Tov_Data.Instance.GetRandomHeroMessage(id, 0) is { Length: > 0 } key ? Tov_Language.STR_Data(key) : "";
        After(life, Node.Destroy);
    }
}
