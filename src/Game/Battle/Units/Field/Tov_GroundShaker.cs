using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shakes its object up and down.</summary>
public sealed class Tov_GroundShaker : kISingleton<Tov_GroundShaker>
{
    /// <summary>How fast a smooth shake follows.</summary>
    public float smoothAmount = 5;

    [State]
    public bool smooth;

    [State]
    public int shakeType;

    [State]
    public bool isRunning;

    [State]
    public Shake[] typeValues =
    [
        new(0.015f, 0.011f), new(0.02f, 0.011f), new(0.02f, 0.012f), new(0.03f, 0.011f), new(0.035f, 0.0125f), new(0.05f, 0.011f),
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

    /// <summary>Nothing calls it at present.</summary>
    public void SetShakeTypeValue() => typeValues[shakeType] = shake;

    /// <summary>Starts the chosen shake. If another one runs, it goes on with the new strength. Nothing calls it at present.</summary>
    public void GroundShake()
    {
        if (!isRunning)
        {
            StartRoutine(Run());
        }
    }

    private IEnumerator<Wait> Run()
    {
        isRunning = true;
        for (; !shake.IsOver; shake = shake.After(Stage.Clock.Delta))
        {
            float y = shake.shakeAmount * Chance.InBall().Y;
            float now = Node.LocalPosition.Y;
            Node.LocalPosition = Node.LocalPosition with { Y = smooth ? now + ((y - now) * Stage.Clock.Delta * smoothAmount) : y };
            yield return Throw.NextFrame;
        }

        Node.LocalPosition = Vector2.Zero;
        isRunning = false;
        shake = typeValues[shakeType];
    }
}
