using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Announces a skill: the hero's card slides onto a strip in the colour of its element. The player's heroes come from the left, enemies from the
/// right.
/// </summary>
public sealed class SkillBanner : Component
{
    /// <summary>The seconds for which the banner shows.</summary>
    public float life = 1.5f;

    public Picture strip;
    public Picture portrait;
    public Picture icon;
    public Text skillName;
    public Text heroName;

    /// <summary>What the hero says. The large banner has no such text, since there is space for a bubble below it.</summary>
    public Text? line;

    /// <summary>The part that is mirrored for enemies.</summary>
    public Node side;

    /// <summary>The parts that are mirrored back, so that they can be read.</summary>
    public Node[] upright = [];

    /// <summary>The colours of fire, light, water and dark.</summary>
    public Colour[] colours = [];

    /// <summary>Fills the banner for a hero's skill. It removes itself after its time.</summary>
    public void Show(Tov_Soldier_Hero hero)
    {
        int id = hero.unit.id;
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;

        // The large portraits have a "b" after the hero's id.
        portrait.Sprite = assets.GetSpriteFromFile("uicharacterthumnail", string.Create(CultureInfo.InvariantCulture, $"{id}b"));
        icon.Sprite = assets.GetSpriteFromFile("skillicon", string.Create(CultureInfo.InvariantCulture, $"skillactive_{id}"));
        icon.Node.SetActive(icon.Sprite != null);
        skillName.Value = Tov_Language.STR_Data(hero.skillMan?.ActiveSkill()?.skillName ?? "");
        heroName.Value = HeroPortrait.Name(id);
        ShowSide(hero);
        if (line != null)
        {
            string? message = Tov_Data.Instance.GetRandomHeroMessage(id, Tov_ScenarioEventPanel.Skill);
            line.Value = string.IsNullOrEmpty(message) ? "" : Tov_Language.STR_Data(message);
        }

        After(life, Node.Destroy);
    }

    /// <summary>Gives the strip the colour of the hero's element, and mirrors it for an enemy.</summary>
    private void ShowSide(Tov_Soldier_Hero hero)
    {
        // The elements count from 1, after "none", and the colours from 0.
        int element = (int)hero.unit.nation - 1;
        if (element >= 0 && element < colours.Length)
        {
            strip.Colour = colours[element];
        }

        if (hero.sideLayer == Tov_SideLayer.Enemy)
        {
            side.LocalScale = new Vector2(-1, 1);
            Array.ForEach(upright, static node => node.LocalScale = new Vector2(-1, 1));
        }
    }
}
