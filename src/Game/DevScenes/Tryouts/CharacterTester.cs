using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Plays the clips of one unit by keys: A attacks, S casts a hero's skill, W walks and R runs.</summary>
public sealed class CharacterTester : Component
{
    public Node targetUnit;
    public bool hero;

    [State]
    public Tov_Soldier soldier;

    private readonly KeyWatch attack = new("A"), skill = new("S"), walk = new("W"), run = new("R");

    protected override void OnStarted() => soldier = TestManager.Enlist(targetUnit, Tov_SideLayer.Player, hero);

    protected override void OnUpdate()
    {
        Input input = Stage.Input;
        if (attack.WentDown(input))
        {
            soldier.anim.SetFlag("attack", true);
            if (hero)
            {
                // The number of an attack, by chance. At present all heroes have two attacks, and show the first one for the number 3 too.
                const int Attacks = 3;
                soldier.anim.SetNumber("attackNum", Chance.Whole(1, Attacks + 1));
            }
        }

        if (skill.WentDown(input) && hero)
        {
            (soldier as Tov_Soldier_Hero)?.CastSkill();
        }

        // Both keys must be asked in every frame, because each compares its state with that of the last time.
        bool walkChanged = walk.Changed(input), runChanged = run.Changed(input);
        if (walkChanged || runChanged)
        {
            soldier.anim.SetFlag("walk", walk.IsHeld || run.IsHeld);
            soldier.anim.SetFlag("run", run.IsHeld);
        }
    }
}

/// <summary>Shows the name and the kind of the unit that is tried.</summary>
public sealed class CharacterTesterUI : Tov_UI<CharacterTesterUI>
{
    public CharacterTester tester;
    public Text characterInfo;

    protected override void OnStarted()
    {
        string heading = Tov_Language.STR_UI("Text_dev_character");
        Tov_UnitType kind = tester.targetUnit.Get<Tov_Unit>()!.unitType;
        characterInfo.Value = $"{heading}\n{tester.targetUnit.Name}\n{kind}";
    }
}
