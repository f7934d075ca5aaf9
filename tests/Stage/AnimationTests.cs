/*
 * Runs an Animator on a small puppet and checks which clip it is in, where the arm stands and
 * which events were heard. The constructor builds a stage with the puppet, its child arm, a
 * Listener and an Animator that plays a graph read from JSON. The tests set parameters, speed or a
 * clip, let stage time pass with RunFrame or RunSeconds, and then read animator, arm and listener.
 * A parameter takes effect in the frames that run after it is set.
 */
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class AnimationTests : IDisposable
{
    /// <summary>
    /// The tracks name the child node arm and the events name methods of Listener, so a rename has
    /// to be made in both places. Idle holds the arm at 10 degrees, which tells it apart from an
    /// attack that has ended at 90. Both moves have a blend of 0, so the new state shows at once.
    /// </summary>
    private const string Graph = """
        {
          "clips": {
            "idle": {
              "length": 1,
              "loop": true,
              "tracks": {"arm:turn": [[0, 10], [1, 10]]},
              "events": [[0, "HearStart"], [0.5, "HearMiddle"]]
            },
            "attack1": {
              "length": 0.5,
              "tracks": {"arm:turn": [[0, 0, "line"], [0.5, 90, "line"]], "arm:active": [[0, 1], [0.2, 0, "jump"]]},
              "events": [[0.5, "AttackEnd"], [0.25, "AttackStrike", {"number": 2.5, "whole": 3}]]
            }
          },
          "moves": [
            {"to": "attack1", "from": "idle", "when": "attack & attackNum=1", "blend": 0},
            {"to": "idle", "from": "attack1", "atEnd": true, "blend": 0}
          ]
        }
        """;

    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly Animator animator;
    private readonly Listener listener;
    private readonly Node arm;

    public AnimationTests()
    {
        Node node = stage.Create("puppet");
        arm = stage.Create("arm", node);
        listener = node.Add<Listener>();
        animator = node.Add<Animator>();
        animator.Graph = AnimationGraph.FromJson("puppet", Graph);
    }

    public void Dispose() => stage.Dispose();

    /// <summary>The resting clip takes a second and then begins anew. It has an event at its start, and one in its middle.</summary>
    [Theory]
    [InlineData(1, 11, 10, Label = "10.25 rounds")]
    [InlineData(7, 72, 72, Label = "71.75 rounds")]
    [InlineData(201, 2061, 2060, Label = "2,060.25 rounds, more than three in each frame")]
    public void Long_frames_neither_lose_nor_double_events(float speed, int starts, int middles)
    {
        animator.Speed = speed;
        stage.RunSeconds(10.25f);
        // At speed 7, 10.25 seconds make 71.75 rounds. Starts fall at 0 to 71, which makes 72, and
        // middles at 0.5 to 71.5, which makes 72 as well. After 10.25 rounds the middle of the
        // last one is still ahead, hence 11 and 10.
        Assert.Equal((starts, middles), (listener.Starts, listener.Middles));
    }

    [Fact]
    public void A_clip_that_has_repeated_itself_for_a_week_keeps_its_pace()
    {
        const int Week = 7 * 24 * 60 * 60, Seconds = 60;
        // Speed 10,080 packs 604,800 rounds into a minute. Float values of that size lie 0.0625
        // apart, so a float clock that only kept adding sixtieths would stand still afterwards,
        // and the count below would not grow.
        animator.Speed = Week / Seconds;
        stage.RunSeconds(Seconds);
        animator.Speed = 1;
        int before = listener.Starts;
        stage.RunSeconds(Seconds);
        Assert.InRange(listener.Starts - before, Seconds - 1, Seconds + 1);
    }

    [Fact]
    public void Parameters_lead_from_state_to_state_and_back()
    {
        stage.RunFrame();
        animator.SetNumber("attackNum", 1);
        animator.SetFlag("attack", true);
        stage.RunFrame();
        Assert.True(animator.IsInState("attack1"));
        stage.RunSeconds(0.25f);
        Assert.Equal((3, 2.5f), (listener.Strike?.Whole, listener.Strike?.Number));

        // The clip hides the arm after 0.2 seconds. It is half way to its 90 degrees.
        Assert.False(arm.ActiveSelf);
        // A frame turns the arm by 3 degrees, so the range around 45 allows for a frame more or
        // less.
        Assert.InRange(arm.LocalRotation.Z, 40, 55);

        // AttackEnd clears the flag during this time. If it stayed set, the move from idle would
        // lead into the attack again.
        stage.RunSeconds(0.25f);
        Assert.Equal(1, listener.Ends);
        Assert.Equal(("idle", 10), (animator.State, arm.LocalRotation.Z));
        // Idle has no track for arm:active, so the arm shows again only if leaving the attack
        // undoes what its track has set.
        Assert.True(arm.ActiveSelf);
    }

    [Fact]
    public void An_object_that_is_shown_again_has_forgotten_its_parameters()
    {
        animator.SetNumber("attackNum", 1);
        animator.SetFlag("attack", true);
        stage.RunFrame();
        Assert.Equal("attack1", animator.State);
        animator.Node.SetActive(false);
        animator.Node.SetActive(true);
        // With the old parameters this frame would lead to attack1 again, as the first one did.
        stage.RunFrame();
        Assert.Equal(("idle", false), (animator.State, animator.GetFlag("attack")));
    }

    [Fact]
    public void A_transition_that_interrupts_another_goes_on_from_what_shows()
    {
        const string Walk = """
            {
              "clips": {
                "here": {"length": 1, "tracks": {"arm:x": [[0, 0]]}},
                "there": {"length": 1, "tracks": {"arm:x": [[0, 100]]}}
              },
              "moves": [
                {"to": "there", "from": "here", "when": "go", "blend": 1},
                {"to": "here", "from": "there", "when": "!go", "blend": 1}
              ]
            }
            """;
        animator.Graph = AnimationGraph.FromJson("walk", Walk);
        stage.RunFrame();
        animator.SetFlag("go", true);
        stage.RunSeconds(0.5f);
        Assert.InRange(arm.LocalPosition.X, 45, 55);

        // The way back begins in the middle, and each frame takes a sixtieth of it.
        animator.SetFlag("go", false);
        // From about 50, one frame leads back to about 49. A blend that began at the full pose of
        // "there" would jump to about 98.
        stage.RunFrame();
        Assert.InRange(arm.LocalPosition.X, 45, 55);
    }

    [Theory]
    [InlineData("sit", "idle")]
    [InlineData("idle", "sit")]
    public void A_move_from_or_to_a_state_that_is_not_there_is_a_fault(string from, string to)
    {
        // With three dollar signs only triple braces are placeholders, so the double ones that
        // close the JSON objects stay text.
        string graph = $$$"""{"clips": {"idle": {"length": 1}}, "moves": [{"from": "{{{from}}}", "to": "{{{to}}}"}]}""";
        Assert.Throws<InvalidDataException>(() => AnimationGraph.FromJson("puppet", graph));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_event_at_the_end_of_a_clip_may_hide_the_object(bool playsAnotherFirst)
    {
        var logged = new List<string>();
        stage.Logged += (_, message, _) => logged.Add(message);
        (listener.HidesAtEnd, listener.PlaysAtEnd) = (true, playsAnotherFirst);
        stage.RunFrame();
        animator.Play("attack1");
        stage.RunSeconds(1);
        Assert.Equal((1, false), (listener.Ends, animator.Node.ActiveSelf));
        Assert.Empty(logged);
    }

    /// <summary>Hears the events of the clips.</summary>
    public sealed class Listener : Component
    {
        /// <summary>Whether it hides the object at the end of an attack, and whether it plays another clip before.</summary>
        [State]
        public bool HidesAtEnd, PlaysAtEnd;

        /// <summary>How often it has heard the start and the middle of the resting clip, and the end of an attack.</summary>
        [State]
        public int Starts, Middles, Ends;

        [State]
        public EventValues? Strike;

        public void HearStart() => Starts++;

        public void HearMiddle() => Middles++;

        public void AttackStrike(EventValues values) => Strike = values;

        public void AttackEnd()
        {
            Ends++;
            Get<Animator>()!.SetFlag("attack", false);
            if (PlaysAtEnd)
            {
                // This changes the clip from within an event of the old one, and the object may be
                // hidden right after it.
                Get<Animator>()!.Play("idle");
            }

            Node.SetActive(!HidesAtEnd);
        }
    }
}
