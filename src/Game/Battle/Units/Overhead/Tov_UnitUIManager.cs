using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what belongs to a unit: its gauges, the signs of its conditions, the numbers of its damage, and its shadow.</summary>
public sealed class Tov_UnitUIManager : Component
{
    /// <summary>The seconds for which the pieces of bursting ice show.</summary>
    private const float IceBreakTime = 0.5f;

    /// <summary>The distance from the top of a unit's head to the middle of a picture above its gauges, in world units.</summary>
    private const float AboveGauges = 0.7f;

    /// <summary>The distance from the top of a soldier's head to the middle of its gauge.</summary>
    private const float AtGauge = -0.1f;

    /// <summary>
    /// The place of a soldier's signs, seen from the point above its head. They stand beside the gauge, since the numbers of its damage are above it.
    /// </summary>
    private static readonly Vector2 BesideGauge = new(-0.5f, 0.16f);

    /// <summary>The conditions that show on the body. The signs of all others stand in a row above the head.</summary>
    private const Tov_Condition OnBody = Tov_Condition.Invincible | Tov_Condition.Poison | Tov_Condition.Shock | Tov_Condition.Freezing
        | Tov_Condition.Miss | Tov_Condition.Slow | Tov_Condition.Blood | Tov_Condition.revival;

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

    /// <summary>Nothing uses it at present.</summary>
    public string selectSpriteName = "";

    /// <summary>The size of the ice around a frozen unit, 0 to 3.</summary>
    public int conditionSize;

    /// <summary>The gauges.</summary>
    [State]
    public Tov_InGameUI? inGameUi;

    /// <summary>The signs that show, by their conditions.</summary>
    [State]
    public Dictionary<Tov_Condition, Node> conditionUIs = [];

    /// <summary>The step by which signs in the row above the head stand apart, in world units.</summary>
    public float uiSpace;

    /// <summary><see cref="FigureShift"/> as the unit's own children see it, which are turned and enlarged with the unit.</summary>
    private float beside;

    /// <summary>Nothing uses it at present.</summary>
    public Tov_InGameUI? unitUI => inGameUi;

    /// <summary>The discs under a hero, which tell its side. They are listed even when they don't show.</summary>
    internal IEnumerable<Node> Discs => new[] { selectCircle, enemyCircle }.OfType<Node>();

    /// <summary>Finds the parts of the model, and makes the gauges. It returns null for an object that is no unit.</summary>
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

    /// <summary>How far the gauges stand from their usual place above the head, in world units.</summary>
    internal Vector2 GaugeShift { get; private set; }

    /// <summary>How far the unit's picture stands beside its true place, in world units.</summary>
    internal float FigureShift { get; private set; }

    /// <summary>
    /// Moves the unit's picture to the side, with its shadow, its gauges and the signs on its body. The unit stays where it is. A picture at its true
    /// place is left alone, since the clip of a skill may move it.
    /// </summary>
    internal void ShiftFigure(float shift)
    {
        if ((shift == 0 && FigureShift == 0) || Get<Tov_Soldier>()?.Model.Figure is not { Parent: { } model } figure)
        {
            return;
        }

        FigureShift = shift;
        Vector2 place = Node.Position + new Vector2(shift, 0);
        float before = beside;
        beside = Node.ToLocal(place).X;
        figure.LocalPosition = figure.LocalPosition with { X = model.ToLocal(place).X };
        foreach (Node sign in conditionUIs.Values)
        {
            if (sign.Parent == Node)
            {
                sign.LocalPosition += new Vector2(beside - before, 0);
            }
        }
    }

    /// <summary>Moves the gauges, and the signs above them as far up.</summary>
    internal void ShiftGauges(Vector2 shift)
    {
        bool isMoved = shift != Vector2.Zero || GaugeShift != Vector2.Zero;
        GaugeShift = shift;
        if (!isMoved || posObject == null || !inGameUi.Exists())
        {
            return;
        }

        inGameUi.Node.Position = posObject.Position + shift;
        foreach (Node sign in conditionUIs.Values)
        {
            if (sign.Parent == posObject)
            {
                sign.Position = sign.Position with { Y = posObject.Position.Y + shift.Y };
            }
        }
    }

    public void HideSelectCircle() => selectCircle?.SetActive(false);

    public void ShowEnemyCircle()
    {
        HideSelectCircle();
        enemyCircle?.SetActive(true);
    }

    /// <summary>Lets a number rise from the unit. Units on show in menus have none, since there is no battle around them.</summary>
    public void SetDamageNumber(int dmg, bool hero)
    {
        if (body != null && Tov_SceneController.InstanceOrNone is { characterTest: false, gameUI: { } ui })
        {
            ui.CreateDamageNumber(body, dmg, hero);
        }
    }

    /// <summary>Shows the sign of a condition, unless it shows already.</summary>
    public void AddCondition(Tov_Condition cc)
    {
        bool isOnBody = (cc & OnBody) != 0;
        if (conditionUIs.ContainsKey(cc) || Signs?.GetConditionUI(cc, conditionSize) is not { } sign)
        {
            return;
        }

        conditionUIs.Add(cc, sign);
        Hang(sign, isOnBody ? Node : posObject);
        bool isHero = Get<Tov_Soldier>()?.unit.unitType == Tov_UnitType.HERO;
        if (isOnBody)
        {
            // A sign on the body has a picture too, which belongs above a hero's gauges or beside a soldier's gauge, however tall the unit is.
            float height = Get<Tov_Unit>()?.height ?? 0;
            sign.Find("icon")?.LocalPosition = isHero ? new Vector2(0, height + AboveGauges) : new Vector2(BesideGauge.X, height + AtGauge);
            if (sign.Get<Tov_ObjectSortingUpdate>() is { } sorting && Node.GetBelow<Tov_ObjectSorting>() is { } own)
            {
                sorting.Height = own.Height;
            }

            return;
        }

        if (!isHero)
        {
            sign.Find("icon")?.LocalPosition = BesideGauge;
        }

        Arrange();
    }

    /// <summary>Removes the sign of a condition, if it shows.</summary>
    public void RemoveCondition(Tov_Condition cc)
    {
        if (!conditionUIs.Remove(cc, out Node? sign))
        {
            return;
        }

        sign.Destroy();
        if (cc == Tov_Condition.Freezing)
        {
            // The other signs stay where they are until another one comes or goes.
            StartRoutine(RemoveFreezing());
        }
        else
        {
            Arrange();
        }
    }

    /// <summary>Removes the signs of all conditions.</summary>
    public void RemoveAll()
    {
        foreach (Node sign in conditionUIs.Values)
        {
            sign.Destroy();
        }

        conditionUIs.Clear();
    }

    /// <summary>Shows how the ice around the unit bursts.</summary>
    public IEnumerator<Wait> RemoveFreezing()
    {
        if (Signs?.UnFreezingUI() is not { } pieces)
        {
            yield break;
        }

        Hang(pieces, Node);
        yield return Wait.Seconds(IceBreakTime);
        pieces.Destroy();
    }

    /// <summary>Draws the body above others, or back among them. Nothing calls it at present.</summary>
    public void BodySpriteOrder(bool up)
    {
        if (body != null)
        {
            DepthSorting.Lift(body, up ? DepthSorting.OneUnit : -DepthSorting.OneUnit);
            Log.Info($"{Node.Name} has {body.GetAllBelow<SpriteView>(inactiveToo: true).Count} sprites with a new drawing order");
        }
    }

    private static Tov_InGameUIManager? Signs => Tov_SceneController.InstanceOrNone?.Get<Tov_InGameUIManager>();

    /// <summary>Puts a sign on its place at the unit or above its head.</summary>
    private void Hang(Node sign, Node? place)
    {
        sign.SetParent(place, keepWorld: false);
        sign.LocalPosition = Home(sign);
    }

    /// <summary>The usual place of a sign. One on the body follows the unit's picture.</summary>
    private Vector2 Home(Node sign) => new(sign.Parent == Node ? beside : 0, 0);

    /// <summary>
    /// Puts all signs in a row from left to right, also those on the body, whose pictures stand there too. The first two are two steps of <see
    /// cref="uiSpace"/> apart and all later ones three, so a long row reaches further to the right than to the left.
    /// </summary>
    private void Arrange()
    {
        int stepsToLeft = conditionUIs.Count - 1;
        int gap = 2;
        foreach (Node sign in conditionUIs.Values)
        {
            sign.LocalPosition = Home(sign) + new Vector2(-uiSpace * stepsToLeft, 0);
            stepsToLeft -= gap;
            gap = 3;
        }
    }
}
