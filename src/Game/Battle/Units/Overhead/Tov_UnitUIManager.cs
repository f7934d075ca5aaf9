using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what belongs to a unit: its gauges, the signs of its conditions, the numbers of its damage, and its shadow.</summary>
public sealed partial class Tov_UnitUIManager : Component
{
    /// <summary>The point above the head. If it is empty, it is the model's object "unit_life".</summary>
    public Node? posObject;

    /// <summary>The disc under a hero of the player.</summary>
    public Node? selectCircle;

    /// <summary>The disc under a hero of the enemy.</summary>
    public Node? enemyCircle;

    /// <summary>The shadow on the ground. If it is empty, it is the model's object "character_shadow".</summary>
    public Node? shadow;

    /// <summary>The part of the model that leans and spins. Numbers of damage rise from it.</summary>
    [State]
    public Node? body;

    /// <summary>The model's object "unit".</summary>
    [State]
    public Node? unit;

    /// <summary>The template of the gauges.</summary>
    public string uiObjectName = "fx_character_ui";

    /// <summary>The gauges.</summary>
    [State]
    public Tov_InGameUI? inGameUi;

    /// <summary>The discs under a hero, which tell its side. They are listed even when they don't show.</summary>
    internal IEnumerable<Node> Discs => new[] { selectCircle, enemyCircle }.OfType<Node>();

    /// <summary>Finds the parts of the model, and makes the gauges. It returns null for an object that is no unit.</summary>
    public Tov_InGameUI? Setup()
    {
        if (Get<Tov_Soldier>() is not { } soldier)
        {
            return null;
        }

        body = soldier.Torso;
        unit = soldier.anim.Node.Find("unit");
        posObject ??= unit?.Find("unit_life") ?? Node;
        shadow ??= unit?.Find("character_shadow");
        inGameUi = Tov_AssetLoader.Instance.InstantiateFromFile("ingameui", uiObjectName, posObject)?.Get<Tov_InGameUI>();
        return inGameUi;
    }

    public void HideSelectCircle() => selectCircle?.SetActive(false);

    public void ShowEnemyCircle()
    {
        HideSelectCircle();
        enemyCircle?.SetActive(true);
    }

    /// <summary>Lets a number rise from the unit. Units on show in menus have none, since there is no battle around them.</summary>
    /// <param name="dmg">The damage. Of a blow it is the damage before the unit's defence. Poison and the like meet no defence.</param>
    /// <param name="hero">Whether a hero has done it.</param>
    public void SetDamageNumber(int dmg, bool hero)
    {
        if (body != null && Tov_SceneController.InstanceOrNone is { characterTest: false, gameUI: { } ui })
        {
            ui.CreateDamageNumber(body, dmg, hero);
        }
    }

    /// <summary>Reserved: nothing uses it.</summary>
    public string selectSpriteName = "";

    /// <summary>Reserved: nothing uses it.</summary>
    public Tov_InGameUI? unitUI => inGameUi;

    /// <summary>Draws the body above others, or back among them. Reserved: nothing calls it.</summary>
    public void BodySpriteOrder(bool up)
    {
        if (body != null)
        {
            DepthSorting.Lift(body, up ? DepthSorting.OneUnit : -DepthSorting.OneUnit);
            Log.Info($"{Node.Name} has {body.GetAllBelow<SpriteView>(inactiveToo: true).Count} sprites with a new drawing order");
        }
    }
}
