using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Turns the hero into somebody else for as many seconds as the skill's value says.</summary>
public sealed class Tov_ActiveSkill_Transform : Tov_ActiveSkill
{
    /// <summary>The other model, or an object with its name.</summary>
    public Node? transformObject;

    /// <summary>The name of the other model in package "hero".</summary>
    public string transformName = "";

    /// <summary>Factors on the hero's numbers.</summary>
    public Tov_UnitStatus status = Tov_UnitStatus.SetOne();

    [State]
    public Node? originalObject;

    /// <summary>
    /// What the transformation has added to the hero's numbers. Only that is taken back at its end, since other effects may begin and end meanwhile.
    /// </summary>
    private Tov_UnitStatus? gain;

    /// <summary>The hero's health when it changed.</summary>
    private float healthBefore;

    /// <summary>The other model while the hero wears it.</summary>
    private Node? worn;

    /// <summary>The change that runs, if the hero is somebody else.</summary>
    private Routine? running;

    /// <summary>The place of the hero's head in its own model.</summary>
    private Vector2 headPlace;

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

    public override bool CheckCondition() => true;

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

    private IEnumerator<Wait> Change()
    {
        if (transformObject != null)
        {
            Node model = Stage.Copy(transformObject, soldier.Node);
            model.LocalPosition = Vector2.Zero;
            model.LocalRotation = Vector3.Zero;
            worn = model;
            originalObject!.SetActive(false);
            headPlace = Head?.LocalPosition ?? default;
            Wear(model, model.Find("unit/unit_life")?.LocalPosition ?? headPlace);

            // The clip that would have ended the cast belongs to the hero's own model, so the cast is ended here.
            model.Get<Tov_AnimEvent>()?.SkillEnd();
        }

        Strengthen();
        soldier.SetFsmState("Idle");
        yield return Wait.Seconds(Value);

        // A cast that has just begun uses this model, and would never end without it.
        while (soldier is Tov_Soldier_Hero { isSkill: true })
        {
            yield return Wait.Frame;
        }

        ChangeBack();
    }

    private void Strengthen()
    {
        healthBefore = soldier.status.health;
        gain = soldier.status.Clone();
        gain.AddPerStatus(status);
        gain.SubtractStatus(soldier.status);

        // Other effects may change these two at the same time, so they are changed through the unit's pace.
        gain.speed = gain.agility = 0;
        soldier.status.AddStatus(gain);
        soldier.conditionManager.Pace.Begin(Pace);
    }

    /// <summary>
    /// Gives the hero its own model and numbers back, with the health from before: what it has suffered as somebody else doesn't count. It does nothing if
    /// the hero hasn't changed.
    /// </summary>
    private void ChangeBack()
    {
        if (gain == null)
        {
            return;
        }

        if (worn.Exists())
        {
            originalObject!.SetActive(true);
            Wear(originalObject, headPlace);
            worn.Destroy();
            worn = null;
        }

        // A hero who has died as somebody else stays dead.
        float health = soldier.isDead ? soldier.status.health : healthBefore;
        soldier.status.SubtractStatus(gain);
        soldier.status.health = health;
        soldier.conditionManager.Pace.End(Pace);
        gain = null;

        // Passive skill 2008 may have set the evasion back to the template's meanwhile. Then the gain, which was just taken off, wasn't in it any more.
        soldier.status.evasion = Math.Max(soldier.status.evasion, soldier.unit.status.evasion);
        if (soldier.isDead)
        {
            soldier.anim.SetFlag("die", true);
        }
        else
        {
            bool isStiff = soldier.conditionManager.IsStiff();
            soldier.anim.IsOn = !isStiff;
            soldier.SetFsmState(isStiff || Conductor.bWillEnd ? "Wait" : "Idle");
            soldier.hpUI?.SetHp(health / soldier.MaxHp());
        }
    }

    /// <summary>Makes a model the unit's own, so that other code finds its body, its head and its shadow.</summary>
    private void Wear(Node model, Vector2 headAt)
    {
        Node? unit = model.Find("unit");
        Tov_ObjectSorting? oldSorting = soldier.anim.Get<Tov_ObjectSorting>();
        model.Tag = originalObject!.Tag;
        model.Get<Tov_AnimEvent>()?.soldier = soldier;

        // The new model stands as far aside as the old one, which must be at its own place when it comes back.
        float aside = soldier.PictureShift.X;
        soldier.UnitUIManager?.ShiftFigure(0);
        soldier.anim = model.Get<Animator>() ?? soldier.anim;
        soldier.UnitUIManager?.ShiftFigure(aside);
        if (soldier is Tov_Soldier_Hero hero)
        {
            hero.body = unit;
        }

        if (soldier.UnitUIManager is not { } overhead || unit == null)
        {
            return;
        }

        if (Head is { } head)
        {
            head.SetParent(unit, keepWorld: false);
            head.LocalPosition = headAt;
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
}
