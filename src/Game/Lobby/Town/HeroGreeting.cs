using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets a hero of the town answer a tap. The hero shows off and says something.</summary>
public sealed class HeroGreeting : Component
{
    /// <summary>The sheet of the heroes' lines that belongs to the lobby.</summary>
    private const int LobbyLines = 3;

    /// <summary>A tap that misses a hero by no more than this still counts, in world units.</summary>
    private const float Around = 0.25f;

    public Tov_LobbyMainSystem town;

    public HeroLine line;

    /// <summary>The point at which the finger last went down, if that was on the landscape. Otherwise null.</summary>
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

    /// <summary>Greets the hero who is nearest to a point of the world, if one is there.</summary>
    private void Greet(Vector2 point)
    {
        Tov_Soldier? hero = town.soldierList
            .Where(soldier => IsTouched(soldier, point))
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

    private static bool IsTouched(Tov_Soldier soldier, Vector2 point) =>
        soldier.anim.Get<BoxCollider>() is { } body
        && Box.Around(body.Bounds.Centre, body.Bounds.Size + new Vector2(2 * Around)).Contains(point);
}
