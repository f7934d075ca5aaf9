using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shakes its object up and down. Reserved: nothing uses it, since battles shake the camera instead.</summary>
public sealed class Tov_GroundShaker : kISingleton<Tov_GroundShaker>
{
    /// <summary>How fast the object follows a smooth shake, in world units a second for each unit that it has still to go.</summary>
    public float smoothAmount = 5;

    /// <summary>Whether the object eases into each jolt.</summary>
    [State]
    public bool smooth;

    /// <summary>The chosen strength, by its place in <see cref="typeValues"/>.</summary>
    [State]
    public int shakeType;

    [State]
    public bool isRunning;

    /// <summary>
    /// The strengths from which a shake is chosen. Each says how far the object moves at first, in world units, and how long the shake lasts, as <see
    /// cref="Shake"/> counts it.
    /// </summary>
    [State]
    public Shake[] typeValues =
    [
        new(startAmount: 0.015f, startDuration: 0.011f),
        new(startAmount: 0.02f, startDuration: 0.011f),
        new(startAmount: 0.02f, startDuration: 0.012f),
        new(startAmount: 0.03f, startDuration: 0.011f),
        new(startAmount: 0.035f, startDuration: 0.0125f),
        new(startAmount: 0.05f, startDuration: 0.011f),
    ];

    private Shake shake;

    /// <summary>Chooses one of the six strengths for the next shake, counted from 0.</summary>
    public void SetShakeValue(int type)
    {
        if (type >= 0 && type < typeValues.Length)
        {
            shakeType = type;
            shake = typeValues[type];
        }
    }

    /// <summary>Keeps the present shake as the strength that was chosen last.</summary>
    public void SetShakeTypeValue() => typeValues[shakeType] = shake;

    /// <summary>Starts the shake that was chosen with <see cref="SetShakeValue"/>. If another one runs, it goes on with the new strength.</summary>
    public void GroundShake()
    {
        if (!isRunning)
        {
            StartRoutine(Run());
        }
    }

    /// <summary>Lets the object shake again later, since hiding it has broken the shake off.</summary>
    protected override void OnDisabled() => isRunning = false;

    private IEnumerator<Wait> Run()
    {
        isRunning = true;
        for (; !shake.IsOver; shake = shake.After(Stage.Clock.Delta))
        {
            float y = shake.shakeAmount * Chance.InBall().Y;
            float now = Node.LocalPosition.Y;
            float next = smooth ? now + ((y - now) * Stage.Clock.Delta * smoothAmount) : y;
            Node.LocalPosition = Node.LocalPosition with { Y = next };
            yield return Wait.GameFrame;
        }

        Node.LocalPosition = Vector2.Zero;
        isRunning = false;
        shake = typeValues[shakeType];
    }
}
