using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Turns the hero into somebody else for as many seconds as the skill's value says.</summary>
public sealed class Tov_ActiveSkill_Transform : Tov_ActiveSkill
{
    /// <summary>
    /// The other model, which <see cref="Init"/> loads. A template could put an object of the model's name here instead of setting <see cref="transformName"/>,
    /// but none does.
    /// </summary>
    public Node? transformObject;

    /// <summary>The name of the other model in package "hero".</summary>
    public string transformName = "";

    /// <summary>Factors on the hero's numbers.</summary>
    public Tov_UnitStatus status = Tov_UnitStatus.SetOne();

    /// <summary>The hero's own model.</summary>
    [State]
    public Node? originalObject;

    /// <summary>What the hero is at present, or null while it is itself.</summary>
    private Disguise? disguise;

    /// <summary>The change that runs, if the hero is somebody else.</summary>
    private Routine? running;

    /// <summary>The model's object above the head, with the gauges and signs. It is null for a model without one.</summary>
    private Node? Head => soldier.UnitUIManager?.posObject is { Name: "unit_life" } head ? head : null;

    private Pace Pace => new(status.speed, status.agility, Animation: 1);

    public override void Init()
    {
        base.Init();
        originalObject = soldier.anim.Node;
        if (transformObject != null)
        {
            transformName = transformObject.Name;
        }

        transformObject = transformName.Length == 0 ? null : Tov_AssetLoader.Instance.GetObjectFromFile("hero", transformName);
    }

    public override void Apply()
    {
        base.Apply();
        if (IsPreview)
        {
            return;
        }

        // A hero who casts again while it is somebody else begins anew.
        running?.Stop();
        ChangeBack();
        running = StartRoutine(Change());
    }

    /// <summary>Makes the hero somebody else, and itself again when the time is over.</summary>
    private IEnumerator<Wait> Change()
    {
        Vector2 ownHead = Head?.LocalPosition ?? default;
        Node? model = transformObject == null ? null : PutOn(transformObject, ownHead);
        disguise = new Disguise(model, ownHead, Gain(), soldier.status.health);
        soldier.status.AddStatus(disguise.Gain);
        soldier.conditionManager.Pace.Begin(Pace);

        // The fight may have ended while the hero was casting.
        soldier.SetFsmState(Conductor.bWillEnd ? "Wait" : "Idle");
        yield return Wait.Seconds(Value);

        // A cast that has just begun uses this model, and would never end without it.
        while (soldier is Tov_Soldier_Hero { isSkill: true })
        {
            yield return Wait.Frame;
        }

        ChangeBack();
    }

    /// <summary>Hides the hero's own model, and gives it a copy of another one.</summary>
    private Node PutOn(Node template, Vector2 ownHead)
    {
        Node model = Stage.Copy(template, soldier.Node);
        model.LocalPosition = Vector2.Zero;
        model.LocalRotation = Vector3.Zero;
        originalObject!.SetActive(false);
        Wear(model, model.Find("unit/unit_life")?.LocalPosition ?? ownHead);

        // The clip that would have ended the cast belongs to the hero's own model, so the cast is ended here.
        model.Get<Tov_AnimEvent>()?.SkillEnd();
        return model;
    }

    /// <summary>What the transformation adds to the hero's numbers.</summary>
    private Tov_UnitStatus Gain()
    {
        Tov_UnitStatus gain = soldier.status.Clone();
        gain.AddPerStatus(status);
        gain.SubtractStatus(soldier.status);

        // Other effects may change these two at the same time, so they are changed through the unit's pace.
        gain.speed = gain.agility = 0;
        return gain;
    }

    /// <summary>
    /// Gives the hero its own model and numbers back, with the health from before, whether it has lost some as somebody else, was healed, or has died and come
    /// back to life. It does nothing if the hero hasn't changed.
    /// </summary>
    private void ChangeBack()
    {
        if (disguise is not { } worn)
        {
            return;
        }

        disguise = null;
        if (worn.Model.Exists())
        {
            originalObject!.SetActive(true);
            Wear(originalObject, worn.OwnHead);
            worn.Model.Destroy();
        }

        // A hero who has died as somebody else stays dead.
        float health = soldier.isDead ? soldier.status.health : worn.HealthBefore;
        soldier.status.SubtractStatus(worn.Gain);
        soldier.status.health = health;
        soldier.conditionManager.Pace.End(Pace);
        GoOn();
    }

    /// <summary>Lets the hero's own model show how the hero is: it lies dead, stands stiff or acts.</summary>
    private void GoOn()
    {
        if (soldier.isDead)
        {
            soldier.FallDown();
            return;
        }

        bool isStiff = soldier.conditionManager.IsStiff();
        soldier.anim.IsOn = !isStiff;
        soldier.SetFsmState(isStiff || Conductor.bWillEnd ? "Wait" : "Idle");
        soldier.hpUI?.SetHp(soldier.status.health / soldier.MaxHp());
    }

    /// <summary>Makes a model the unit's own, so that other code finds its body, its head and its shadow.</summary>
    private void Wear(Node model, Vector2 headPlace)
    {
        Node? unit = model.Find("unit");
        Tov_ObjectSorting? oldSorting = soldier.anim.Get<Tov_ObjectSorting>();
        Tov_SpriteColor? oldColours = soldier.anim.Get<Tov_SpriteColor>();
        model.Tag = originalObject!.Tag;
        model.Get<Tov_AnimEvent>()?.soldier = soldier;
        if (soldier is Tov_Soldier_Hero hero)
        {
            // A quick hero changes while it still stands out for its cast. The old model must be without that when it comes back.
            hero.UnitSortUp(false);
            hero.body = unit;
        }

        // In a throng heroes are drawn beside their true places. The shift is taken off the old model, which must be without it when it comes back, and given
        // to the new one.
        float aside = soldier.PictureShift.X;
        soldier.UnitUIManager?.ShiftFigure(0);
        soldier.anim = model.Get<Animator>() ?? soldier.anim;
        soldier.UnitUIManager?.ShiftFigure(aside);
        if (oldColours != null)
        {
            model.Get<Tov_SpriteColor>()?.TakeOver(oldColours);
        }

        if (soldier.UnitUIManager is not { } overhead || unit == null)
        {
            return;
        }

        if (Head is { } head)
        {
            head.SetParent(unit, keepWorld: false);
            head.LocalPosition = headPlace;
        }

        overhead.unit = unit;
        overhead.body = unit.Find("body");
        if (unit.Find("character_shadow") is { } shadow)
        {
            overhead.shadow = shadow;
            foreach (Node disc in overhead.Discs)
            {
                disc.SetParent(shadow, keepWorld: false);
                model.Get<Tov_ObjectSorting>()?.TakeOver(disc, from: oldSorting);
            }
        }
    }

    /// <summary>What the hero is while it is somebody else.</summary>
    /// <param name="Model">The other model, or null if the hero keeps its own.</param>
    /// <param name="OwnHead">The place of the hero's head in its own model.</param>
    /// <param name="Gain">
    /// What was added to the hero's numbers. Only that is taken back at the end, since other effects may begin and end meanwhile.
    /// </param>
    /// <param name="HealthBefore">The hero's health when it changed.</param>
    private sealed record Disguise(Node? Model, Vector2 OwnHead, Tov_UnitStatus Gain, float HealthBefore);
}
