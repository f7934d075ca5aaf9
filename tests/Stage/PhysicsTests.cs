using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class PhysicsTests : IDisposable
{
    /// <summary>The radius of a circle as it is made, and half the height of a box.</summary>
    private const float Radius = 0.5f;

    private readonly Stage stage = new(new StageSetup { Seed = 1 });

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Touches_begin_last_and_end_on_both_sides()
    {
        Toucher still = Make("still", Vector2.Zero);
        Toucher flying = Make("flying", new Vector2(-2, 0));
        Body body = flying.Node.Add<Body>();
        body.GravityScale = 0;
        body.Push(new Vector2(6, 0));
        stage.RunSeconds(1);

        // At a speed of 6 the circles touch each other over a way of 2, which takes a third of a second, or 20 steps.
        foreach (Toucher toucher in new[] { still, flying })
        {
            Assert.Equal("enter", toucher.Lines[0]);
            Assert.Equal("exit", toucher.Lines[^1]);
            Assert.InRange(toucher.Lines.Count(static line => line == "stay"), 15, 25);
        }

        Toucher third = Make("third", Vector2.Zero);
        stage.RunFrame();
        Assert.Equal("enter", still.Lines[^1]);
        third.Node.Destroy();
        Assert.Equal("exit", still.Lines[^1]);
    }

    [Fact]
    public void A_collider_that_a_listener_removes_touches_nobody_any_more()
    {
        Toucher remover = Make("remover", Vector2.Zero);
        Toucher witness = Make("witness", Vector2.Zero);
        Toucher victim = Make("victim", Vector2.Zero);
        remover.Removes = victim.Node;
        stage.RunFrame();
        Assert.Equal(["enter", "enter", "exit"], remover.Lines);
        Assert.Equal(["enter"], witness.Lines);
    }

    [Fact]
    public void A_touch_that_a_listener_ends_before_its_turn_has_ended_once()
    {
        // The middle circle touches the two others, which don't touch each other. When it goes, the left one hears of it first and switches the right one
        // off. That ends the right one's touch at once, before its own turn.
        Toucher middle = Make("middle", Vector2.Zero);
        Toucher left = Make("left", new Vector2(-0.9f, 0));
        Toucher right = Make("right", new Vector2(0.9f, 0));
        left.SwitchesOff = right.Get<Collider>();
        stage.RunFrame();
        middle.Node.Destroy();
        Assert.Equal(["enter", "exit"], left.Lines);
        Assert.Equal(["enter", "exit"], right.Lines);
    }

    [Fact]
    public void Rays_meet_shapes_at_their_outline()
    {
        // A ray to the right meets the circle first and the box behind it.
        const int Reach = 10, BoxLayer = 9, OtherLayer = 3;
        Collider circle = Make("circle", new Vector2(3, 0)).Get<Collider>()!;
        Node boxNode = stage.Create("box");
        boxNode.Position = new Vector2(6, 0);
        boxNode.Layer = BoxLayer;
        Collider box = boxNode.Add<BoxCollider>();

        Assert.Equal(3 - Radius, stage.Physics.Ray(Vector2.Zero, Vector2.UnitX, Reach)!.Value.Distance, 0.001f);
        Assert.Same(box, stage.Physics.Ray(Vector2.Zero, Vector2.UnitX, Reach, Layers.Mask(BoxLayer))!.Value.Collider);
        Assert.Same(box, stage.Physics.Ray(Vector2.Zero, Vector2.UnitX, Reach, filter: hit => hit != circle)!.Value.Collider);

        // One ray is too short, and the other passes above both.
        Assert.Null(stage.Physics.Ray(Vector2.Zero, Vector2.UnitX, 2));
        Assert.Null(stage.Physics.Ray(new Vector2(0, Radius + 0.1f), Vector2.UnitX, Reach));

        boxNode.Layer = OtherLayer;
        Assert.Null(stage.Physics.Ray(Vector2.Zero, Vector2.UnitX, Reach, Layers.Mask(BoxLayer)));
    }

    /// <summary>Makes a circle that writes down what touches it.</summary>
    private Toucher Make(string name, Vector2 at)
    {
        Node node = stage.Create(name);
        node.Position = at;
        node.Add<CircleCollider>();
        return node.Add<Toucher>();
    }

    private sealed class Toucher : Component
    {
        [State]
        public List<string> Lines = [];

        /// <summary>The node that it destroys when the two touch.</summary>
        [State]
        public Node? Removes;

        /// <summary>The collider that it switches off when it touches something no more.</summary>
        [State]
        public Collider? SwitchesOff;

        protected internal override void OnTouchEnter(Collider other)
        {
            Lines.Add("enter");
            if (other.Node == Removes)
            {
                other.Node.Destroy();
            }
        }

        protected internal override void OnTouchStay(Collider other) => Lines.Add("stay");

        protected internal override void OnTouchExit(Collider other)
        {
            Lines.Add("exit");
            SwitchesOff?.IsOn = false;
        }
    }
}
