/*
 * Times one frame of the engine under two separate loads: each entry of the table pairs a bound in
 * milliseconds with a method that fills a stage of its own, lets it run for a second and then has
 * its RunFrame timed.
 */
using System.Numerics;
using Stagecraft;

namespace Bench;

/// <summary>Measures the engine without graphics.</summary>
internal static class StageMeasurements
{
    public static readonly Measurement[] All =
    [
        new("200 animated puppets, one update", Bound: 0.8, "ms", Puppets),
        new("300 moving colliders, one update", Bound: 0.1, "ms", Colliders),
    ];

    private static double Puppets()
    {
        using Stage stage = BenchStage.Open();
        BenchStage.AddPuppets(stage, 200);
        stage.RunSeconds(1);
        return Measurements.Median(repeats: 20, rounds: 30, stage.RunFrame);
    }

    private static double Colliders()
    {
        using var stage = new Stage(new StageSetup { Seed = 1 });
        for (int i = 0; i < 300; i++)
        {
            Node node = stage.Create("ball");
            // Sixty columns by five rows, one unit apart: ball 61 starts at (1, 1). With a radius
            // of 0.4 neighbours begin 0.2 apart, so none touch yet.
            node.Position = new Vector2(i % 60, i / 60);
            node.Add<CircleCollider>().Radius = 0.4f;
            Body body = node.Add<Body>();
            body.GravityScale = 0;

            // They drift slowly in all directions, and every tenth of them is told when it touches another one.
            body.Velocity = new Vector2((i % 7) - 3, (i % 5) - 2) * 0.1f;
            if (i % 10 == 0)
            {
                node.Add<Listener>();
            }
        }

        // Contacts form before the timing starts: balls 6 and 7 approach at 0.6 a second and meet
        // after about a third of one.
        stage.RunSeconds(1);
        return Measurements.Median(repeats: 20, rounds: 60, stage.RunFrame);
    }

    /// <summary>Listens to collisions, as arrows do.</summary>
    private sealed class Listener : Component
    {
        /// <summary>
        /// The touches that have begun and not yet ended.
        /// </summary>
        private int met;

        protected internal override void OnTouchEnter(Collider other) => met++;

        protected internal override void OnTouchExit(Collider other) => met--;
    }
}
