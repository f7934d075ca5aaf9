using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Heroes show their skills, one after the other, on two rows of soldiers who don't fight back.</summary>
public sealed class SkillParade : Component
{
    /// <summary>The game seconds for each hero. They end at the best moment of the skill.</summary>
    public const float SecondsForHero = 3.4f;

    /// <summary>The game seconds after that moment for which a skill goes on before the next hero follows.</summary>
    private const float TimeToEnd = 1.5f;

    /// <summary>Game seconds from the cast to the skill's beginning.</summary>
    private const float CutIn = Tov_InGameUIManager.CutInTime;

    /// <summary>The swordsman, who has the lowest id of all soldiers.</summary>
    private const int Soldier = 11001;

    /// <summary>Everybody's health, so that no skill beats the soldiers.</summary>
    private const float Health = 3000;

    private static readonly Vector2 HeroPlace = new(-3.2f, -2);

    /// <summary>The places around the hero. Opponents stand before the hero, some close by and some farther off, and friends behind.</summary>
    private static readonly Vector2[] Opponents =
        [new(-0.4f, -1.5f), new(0.2f, -2.4f), new(1.5f, -1.2f), new(2.1f, -2), new(3.6f, -1.5f), new(4.4f, -2.5f)];

    private static readonly Vector2[] Friends = [new(-5, -1.3f), new(-5.4f, -2.5f)];

    public Tov_GameUI screen;
    public Text caption;

    [State]
    public int[] heroes = [];

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Shows all heroes in turn, without end.</summary>
    public void PlayAll() => StartRoutine(All());

    public void Play(int hero)
    {
        StopRoutines();
        StartRoutine(One(hero));
    }

    protected override void OnCreated()
    {
        Conductor.sceneMap = Tov_AssetLoader.Instance.InstantiateFromFile("chapter01", "Map_Stage01", Conductor.Node)?.Get<Tov_Map>();

        // The map is only a backdrop: a hero who dashes along it must not set off the stage's events.
        foreach (Tov_EventChecker checker in Conductor.Node.GetAllBelow<Tov_EventChecker>().ToArray())
        {
            checker.Active(false);
        }

        Conductor.gameUI = screen;
        Units.focusEnable = false;
        screen.Init();
    }

    private IEnumerator<Wait> All()
    {
        for (int i = 0; heroes.Length > 0; i = (i + 1) % heroes.Length)
        {
            yield return Wait.For(StartRoutine(One(heroes[i])));
            yield return Wait.Seconds(TimeToEnd);
        }
    }

    /// <summary>Clears the field, puts a hero among fresh soldiers and has the hero cast.</summary>
    private IEnumerator<Wait> One(int id)
    {
        Units.ClearUnit();

        // What the last hero has summoned is no unit.
        foreach (Node root in Stage.Roots.Where(static root => root.Get<Tov_Summon>() != null).ToArray())
        {
            root.Destroy();
        }

        if (Add(id, Tov_SideLayer.Player, HeroPlace) is not Tov_Soldier_Hero hero)
        {
            yield break;
        }

        foreach (Vector2 place in Opponents)
        {
            Add(Soldier, Tov_SideLayer.Enemy, place);
        }

        foreach (Vector2 place in Friends)
        {
            Add(Soldier, Tov_SideLayer.Player, place);
        }

        Tov_ActiveSkill? skill = hero.skillMan?.ActiveSkill();
        caption.Value = $"{id} {Tov_Language.STR_Data($"hero_{id}")}: {Tov_Language.STR_Data(skill?.skillName ?? "")}";

        float impact = CutIn + TimeToImpact(skill);
        yield return Wait.Seconds(SecondsForHero - impact);
        Units.skillCastManager.PushSkill(hero, player: true);
        yield return Wait.Seconds(impact);
    }

    /// <summary>
    /// The game seconds from a skill's beginning to its best moment. The strikes of a series mostly come a tenth of a second apart, and are best just after the
    /// last one.
    /// </summary>
    private static float TimeToImpact(Tov_ActiveSkill? skill) => skill switch
    {
        Tov_ActiveSkill_Single single => 0.1f + (0.1f * single.strikeCount),
        Tov_ActiveSkill_Total => 0.3f,
        _ => 0.75f,
    };

    private static Tov_Soldier? Add(int id, Tov_SideLayer side, Vector2 place)
    {
        // All heroes have lower ids than the soldiers.
        bool isHero = id < Soldier;
        string package = isHero ? "hero" : "soldier";
        if (Tov_AssetLoader.Instance.InstantiateFromFile(package, $"{id}")?.Get<Tov_Soldier>() is not { } unit)
        {
            return null;
        }

        unit.Node.Position = place;
        unit.JoinSide(side);
        unit.SetSoldier();
        unit.status.health = unit.originalStatus.health = Health;
        Units.AddUnit(unit.Node, isHero);
        return unit;
    }
}
