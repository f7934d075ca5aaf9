using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the hero somebody else for as many seconds as the skill's value says.</summary>
public sealed class Tov_ActiveSkill_Transform : Tov_ActiveSkill
{
    /// <summary>The other model, or whatever names it.</summary>
    public Node? transformObject;

    /// <summary>Name of the other model in the package "hero".</summary>
    public string transformName = "";

    /// <summary>Factors on the hero's numbers.</summary>
    public Tov_UnitStatus status = Tov_UnitStatus.SetOne();

    [State]
    public Node? originalObject;

    private Tov_UnitStatus? before;
    private Node? worn;
    private Routine? running;
    private Vector2 headPlace;

    /// <summary>Gauges and signs hang on it, above the head that shows.</summary>
    private Node? Head => soldier.UnitUIManager?.posObject is { Name: "unit_life" } head ? head : null;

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

        running?.Stop();
        Return();
        running = StartRoutine(Change());
    }

    private IEnumerator<Wait> Change()
    {
        before = soldier.status.Clone();
        soldier.status.AddPerStatus(status);
        if (transformObject != null)
        {
            Node model = Stage.Copy(transformObject, soldier.Node);
            model.LocalPosition = Vector2.Zero;
            model.LocalRotation = Vector3.Zero;
            worn = model;
            originalObject!.SetActive(false);
            headPlace = Head?.LocalPosition ?? default;
            Wear(model, model.Find("unit/unit_life")?.LocalPosition ?? headPlace);

            // The clip that would have ended the cast went with the hero's own model.
            model.Get<Tov_AnimEvent>()?.SkillEnd();
        }

        soldier.SetFsmState("Idle");
        yield return Wait.Seconds(Value);
        Return();
    }

    /// <summary>Back to the own model, with the numbers from before, health included.</summary>
    private void Return()
    {
        if (before == null)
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

        float health = soldier.status.health;
        soldier.status.SetStatus(before);
        before = null;
        if (soldier.isDead)
        {
            soldier.status.health = health;
            soldier.anim.SetFlag("die", true);
        }
        else
        {
            soldier.SetFsmState("Idle");
        }
    }

    /// <summary>All that belongs to the unit's model leads to this one from now on.</summary>
    private void Wear(Node model, Vector2 headAt)
    {
        Node? unit = model.Find("unit");
        model.Tag = originalObject!.Tag;
        model.Get<Tov_AnimEvent>()?.soldier = soldier;
        soldier.anim = model.Get<Animator>() ?? soldier.anim;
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
        overhead.shadow = unit.Find("character_shadow") ?? overhead.shadow;
    }
}
