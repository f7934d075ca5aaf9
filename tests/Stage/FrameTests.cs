/*
 * Runs a small stage frame by frame and checks the order of component callbacks, the clock, the
 * lifetime of nodes, faults, services, scenes and places in the world. The private components at
 * the end write down what reaches them or cause trouble at a chosen moment, such as throwing or
 * destroying their own node. xUnit makes a new instance of the class for each test, so no test
 * sees the stage of another, and Dispose ends it.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class FrameTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_frame_plays_its_moments_in_order()
    {
        // Adding the component already runs its creation and enabling, before any frame. The lines
        // are cleared afterwards so that the next list holds just what the frame does.
        Diary diary = stage.Create("diary").Add<Diary>();
        Assert.Equal(["created", "enabled"], diary.Lines);

        diary.Lines.Clear();
        // A routine runs to its first yield inside StartRoutine, so "step 1" comes even before
        // "started". The rest waits for the frame and follows the update.
        diary.StartRoutine(diary.Walk());
        stage.RunFrame();
        Assert.Equal(["step 1", "started", "physics", "update", "step 2", "clip event", "late"], diary.Lines);
    }

    [Fact]
    public void Game_time_stretches_while_frames_stay()
    {
        stage.Clock.Scale = 1.5f;
        // RunSeconds counts unscaled time: one second is 60 frames at any scale, while game time
        // grows by 1.5. The rounding takes away what adding up 60 small floats leaves over.
        stage.RunSeconds(1);
        Assert.Equal((60, 1.5f), (stage.Clock.Frame, MathF.Round(stage.Clock.Time, 3)));

        stage.Clock.Scale = 0;
        stage.RunFrame();
        Assert.Equal(0, stage.Clock.Delta);
    }

    /// <summary>In a minimised window the game goes on, but nobody reads the list of what is drawn.</summary>
    [Fact]
    public void What_is_gone_takes_no_memory_though_nothing_is_drawn()
    {
        // The node is made in a function of its own, so that no local variable of the test still
        // holds it when the collector runs.
        WeakReference arrow = Shoot();
        stage.RunSeconds(10);
        GC.Collect();
        Assert.False(arrow.IsAlive);

        WeakReference Shoot()
        {
            Node node = stage.Create("arrow");
            node.Add<SpriteView>();
            // The sprite must live through a frame before its node is destroyed, or there would be
            // nothing for the stage to hold on to.
            stage.RunFrame();
            node.Destroy();
            return new WeakReference(node);
        }
    }

    [Fact]
    public void A_fault_ends_one_call_and_names_its_object()
    {
        Errors.Expect("on purpose");
        var lines = new List<string>();
        stage.Logged += (kind, line, _) => lines.Add($"{kind} {line}");
        Node parent = stage.Create("parent");
        // The fault happens on another object than the diary's. The diary's "update" therefore
        // shows that the frame went on after the exception, and the logged line must name the
        // component type, the path of the node and the message.
        stage.Create("faulty", parent).Add<Faulty>();
        Diary diary = stage.Create("next").Add<Diary>();
        stage.RunFrame();
        Assert.Contains("update", diary.Lines);
        Assert.Equal(["Exception Faulty on parent/faulty: on purpose"], lines);
    }

    [Fact]
    public void Objects_made_in_a_frame_start_before_their_first_update()
    {
        Maker maker = stage.Create("maker").Add<Maker>();
        stage.RunFrame();
        // The diary is made during the maker's update, yet gets no late update in that same frame.
        // Its start waits for the next one, where it comes before physics and update.
        Assert.Equal(["created", "enabled"], maker.Made!.Lines);
        stage.RunFrame();
        Assert.Equal(["created", "enabled", "started", "physics", "update", "clip event", "late"], maker.Made.Lines);
    }

    /// <summary>The one who leaves at once stands before the first of the others, and the one who leaves at the end before the last.</summary>
    [Fact]
    public void Siblings_wake_and_fall_asleep_though_one_of_them_leaves_meanwhile()
    {
        Node parent = stage.Create("parent");
        // The parent sleeps while the children are added, so that no Leaver is enabled before all
        // four siblings are in place.
        parent.SetActive(false);
        stage.Create("mayfly", parent).Add(new Leaver { LeavesAtOnce = true });
        Node first = stage.Create("first", parent);
        stage.Create("guest", parent).Add(new Leaver());
        Node last = stage.Create("last", parent);
        // The mayfly destroys itself in the middle of this call. If the parent walked its live
        // list by index, "first" would move into the free place and be skipped.
        parent.SetActive(true);
        (bool, bool) awake = (first.IsActive, last.IsActive);
        // Now the guest goes while its siblings fall asleep, which would make "last" the skipped
        // one in the same way.
        parent.SetActive(false);
        Assert.Equal(((true, true), (false, false)), (awake, (first.IsActive, last.IsActive)));
        Assert.Equal([first, last], parent.Children);
    }

    [Fact]
    public void Services_are_found_made_and_made_again()
    {
        // The first request makes a node named after the full type name, and later requests return
        // the same component until that node is destroyed.
        Diary first = stage.Service<Diary>();
        Assert.Equal(typeof(Diary).FullName, first.Node.Name);
        Assert.Same(first, stage.Service<Diary>());
        first.Node.Destroy();
        Assert.NotSame(first, stage.Service<Diary>());
        Assert.False(first.Exists());
    }

    [Fact]
    public void A_scene_takes_everything_with_it_but_what_survives()
    {
        const int First = 1, Second = 2;
        var opened = new List<int>();
        stage.Scenes.Add(First, "first", opening =>
        {
            opening.Create("of the first");
            opened.Add(opening.Scenes.Current);
        });
        stage.Scenes.Add(Second, "second", opening => opened.Add(opening.Scenes.Current));
        // This root is outside both scenes and must be the only one left after the second scene
        // opens. "of the first" has to go.
        stage.Create("lasting").SurvivesScenes = true;
        stage.Scenes.Load(First);
        stage.RunSeconds(0.1f);
        // A speed other than 1 is set before the change of scene, so that the last assertion can
        // tell a reset from a clock that nobody touched.
        stage.Clock.Scale = 0.5f;

        // A scene that may not open yet waits at nine tenths.
        SceneLoad load = stage.Scenes.Load(Second);
        // This has to be set before the next frame runs, because the load could otherwise open the
        // scene by itself.
        load.MayOpen = false;
        stage.RunSeconds(0.5f);
        Assert.Equal((0.9f, false), (load.Progress, load.IsDone));
        load.MayOpen = true;
        // One frame after the permission is enough to open the scene and finish the load.
        stage.RunFrame();
        Assert.True(load.IsDone);
        Assert.Equal([First, Second], opened);
        Assert.Equal(["lasting"], stage.Roots.Select(static root => root.Name));

        // The new scene runs at the usual speed again.
        Assert.Equal(1, stage.Clock.Scale);
    }

    [Fact]
    public void Places_in_the_world_turn_and_mirror_with_the_parent()
    {
        // The parent shows its back, so the child stands on its other side and looks the other way.
        Node parent = stage.Create("parent");
        Node child = stage.Create("child", parent);
        parent.Position = new Vector2(10, 0);
        parent.LocalRotation = new Vector3(0, 180, 0);
        child.LocalPosition = new Vector2(2, 1);
        // Half a turn about the vertical axis mirrors x and leaves y: 10 - 2 = 8, and 0 + 1 = 1.
        Assert.Equal(new Vector2(8, 1), child.Position);
        Assert.Equal(-Vector2.UnitX, child.Right);

        // Without the parent's turn, the child needs new local values to stay at the same place
        // and look the same way.
        child.SetParent(null, keepWorld: true);
        Assert.Equal(new Vector2(8, 1), child.Position);
        Assert.Equal(-Vector2.UnitX, child.Right);

        // What was on the right of the parent is above it now.
        parent.LocalRotation = new Vector3(0, 0, 90);
        child.SetParent(parent, keepWorld: false);
        child.LocalPosition = new Vector2(2, 0);
        // A quarter turn takes the local (2, 0) to (0, 2), which gives (10, 2) in the world. The
        // small tolerance is for the rounding in the rotation.
        Assert.InRange(Vector2.Distance(new Vector2(10, 2), child.Position), 0, 1e-4f);
    }

    /// <summary>Writes down what happens to it.</summary>
    private sealed class Diary : Component
    {
        private Animator? animator;

        [State]
        public List<string> Lines = [];

        public IEnumerator<Wait> Walk()
        {
            Lines.Add("step 1");
            yield return Wait.Frame;
            Lines.Add("step 2");
        }

        /// <summary>
        /// The animator calls this by its name, which stands in the clip's event in OnCreated.
        /// </summary>
        public void Beat() => Lines.Add("clip event");

        protected internal override void OnCreated()
        {
            Lines.Add("created");
            animator = Node.Add<Animator>();
            // The event lies at 0.001 seconds, less than one frame of a sixtieth, so the first
            // frame already passes it. The next one would come a second later, when the clip
            // starts over.
            animator.Graph = AnimationGraph.FromJson("beat", """{"clips": {"beat": {"length": 1, "loop": true, "events": [[0.001, "Beat"]]}}}""");
        }

        protected internal override void OnEnabled() => Lines.Add("enabled");

        protected internal override void OnStarted() => Lines.Add("started");

        protected internal override void OnPhysics() => Lines.Add("physics");

        protected internal override void OnUpdate() => Lines.Add("update");

        protected internal override void OnLateUpdate() => Lines.Add("late");
    }

    private sealed class Faulty : Component
    {
        protected internal override void OnStarted() => throw new InvalidOperationException("on purpose");
    }

    /// <summary>Ends its object as soon as that wakes, or when it falls asleep.</summary>
    private sealed class Leaver : Component
    {
        public bool LeavesAtOnce;

        /// <summary>
        /// Destroys the node from inside the callback, while the parent is still waking its other
        /// children.
        /// </summary>
        protected internal override void OnEnabled()
        {
            if (LeavesAtOnce)
            {
                Node.Destroy();
            }
        }

        protected internal override void OnDisabled() => Node.Destroy();
    }

    private sealed class Maker : Component
    {
        [State]
        public Diary? Made;

        /// <summary>
        /// Makes one diary in the first update and keeps it, so later frames don't add more.
        /// </summary>
        protected internal override void OnUpdate() => Made ??= Stage.Create("made").Add<Diary>();
    }
}
