using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets a hero of the town answer a tap: it shows off and says something.</summary>
public sealed class HeroGreeting : Component
{
    /// <summary>Sheet of the heroes' lines for the lobby.</summary>
    private const int LobbyLines = 3;

    /// <summary>World units around a hero that still count as the hero.</summary>
    private const float Around = 0.25f;

    public Tov_LobbyMainSystem town;

    public HeroLine line;

    /// <summary>Where the finger went down on the landscape.</summary>
    private Vector2? start;

    protected override void OnUpdate()
    {
        Input input = Stage.Input;
        if (input.WentDown)
        {
            start = input.Selected is { Name: Tov_LobbyGround.TouchArea } ? input.Pointer : null;
        }
        else if (input.WentUp && start is { } from && Vector2.Distance(from, input.Pointer) < input.DragThreshold)
        {
            Greet(input.PointerInWorld);
        }
    }

    private void Greet(Vector2 point)
    {
        Tov_Soldier? hero = town.soldierList
            .Where(soldier => Body(soldier) is { } body && Box.Around(body.Bounds.Centre, body.Bounds.Size + new Vector2(2 * Around)).Contains(point))
            .MinBy(soldier => MathF.Abs(soldier.Node.Position.X - point.X));
        if (hero == null)
        {
            return;
        }

        Tov_SoundManager.Play(SoundId.Tap);
        hero.sfsm.SetCurState("action");
        string key = Tov_Data.Instance.GetRandomHeroMessage(hero.unit.id, LobbyLines);
        if (key.Length > 0)
        {
            line.Say(hero, Tov_Language.STR_Data(key));
        }
    }

    private static BoxCollider? Body(Tov_Soldier soldier) => soldier.anim.Get<BoxCollider>();
}
