using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a unit shows around itself: gauges, signs of its conditions, numbers, its shadow.</summary>
public sealed class Tov_UnitUIManager : Component
{
    /// <summary>Above the head; "unit_life" of the model if empty.</summary>
    public Node? posObject;

    public Node? selectCircle;

    /// <summary>Lies on the ground; "character_shadow" of the model if empty.</summary>
    public Node? shadow;

    [State]
    public Node? body;

    /// <summary>The model's object "unit".</summary>
    [State]
    public Node? unit;

    public string uiObjectName = "fx_character_ui";
    public string selectSpriteName = "";

    /// <summary>Size of the ice around a frozen unit, 0 to 3.</summary>
    public int conditionSize;

    [State]
    public Tov_InGameUI? inGameUi;

    [State]
    public Dictionary<Tov_Condition, Node> conditionUIs = [];

    /// <summary>Distance between signs.</summary>
    public float uiSpace;

    public Tov_InGameUI? unitUI => inGameUi;

    /// <summary>Makes the gauges.</summary>
    public Tov_InGameUI? Setup()
    {
        if (Get<Tov_Soldier>() is not { } soldier)
        {
            return null;
        }

        body = soldier.Body;
        unit = soldier.anim.Node.Find("unit");
        posObject ??= unit?.Find("unit_life") ?? Node;
        shadow ??= unit?.Find("character_shadow");
        inGameUi = Tov_AssetLoader.Instance.InstantiateFromFile("ingameui", uiObjectName, posObject)?.Get<Tov_InGameUI>();
        return inGameUi;
    }

    public void HideSelectCircle() => selectCircle?.SetActive(false);

    public void ChangeSelectImage(bool bRed)
    {
    }

    /// <summary>Units on show in menus have no battle around them, and no numbers.</summary>
    public void SetDamageNumber(int dmg, bool hero)
    {
        if (body != null && Tov_SceneController.InstanceOrNone is { characterTest: false, gameUI: { } ui })
        {
            ui.CreateDamageNumber(body, dmg, hero);
        }
    }

    public void AddCondition(Tov_Condition cc)
    {
    }

    public void RemoveCondition(Tov_Condition cc)
    {
    }

    public void RemoveAll()
    {
    }

    public void BodySpriteOrder(bool up)
    {
    }
}
