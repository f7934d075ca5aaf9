using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Shakes the picture when something heavy strikes.
public sealed partial class Tov_CameraControl
{
    /// <summary>Whether the camera eases into each jolt. Reserved: no camera does.</summary>
    public bool smooth;

    /// <summary>How fast the camera turns in a smooth shake, in degrees a second for each degree that is missing.</summary>
    public float smoothAmount = 10;

    /// <summary>The chosen strength, by its place in <see cref="typeValues"/>, or -1 for none.</summary>
    [State]
    public int shakeType;

    [State]
    public bool isRunning;

    /// <summary>The strengths from which a shake is chosen.</summary>
    [State]
    public TypeValue[] typeValues =
    [
        new(amount: 0.5f, duration: 0.012f),
        new(amount: 1, duration: 0.012f),
        new(amount: 1.5f, duration: 0.012f),
        new(amount: 2.2f, duration: 0.012f),
        new(amount: 3, duration: 0.012f),
        new(amount: 3.5f, duration: 0.012f),
    ];

    /// <summary>The shake that runs, or else the next one. It is over at once until a strength has been chosen for the first time.</summary>
    private Shake shake;

    /// <summary>Whether the player wants the picture to shake. A shake that is turned off takes its time all the same.</summary>
    private bool MayShake => Stage.Preferences.GetInt(PreferenceKey.Vibration, otherwise: 1) > 0;

    /// <summary>Chooses one of the six strengths for the next shake, counted from 0. A number without a strength prevents the shake.</summary>
    public void SetShakeValue(int type)
    {
        bool exists = type >= 0 && type < typeValues.Length;
        shakeType = exists ? type : -1;
        if (exists)
        {
            shake = typeValues[type].Begin();
        }
    }

    /// <summary>Keeps the present shake as the strength that was chosen last. Reserved: nothing calls it.</summary>
    public void SetShakeTypeValue()
    {
        Log.Info($"One of {typeValues.Length} strengths of the camera's shake has changed");
        if (shakeType >= 0)
        {
            typeValues[shakeType] = new TypeValue(shake.shakeAmount, shake.shakeDuration);
        }
    }

    /// <summary>Starts the chosen shake. If another one runs, it goes on with the new strength.</summary>
    public void CameraShake()
    {
        if (!isRunning && shakeType >= 0)
        {
            StartRoutine(RunShake());
        }
    }

    private IEnumerator<Wait> RunShake()
    {
        isRunning = true;
        for (; !shake.IsOver; shake = shake.After(Stage.Clock.Delta))
        {
            Vector3 jolt = Chance.InBall() * (MayShake ? shake.shakeAmount : 0);
            Turn(new Vector2(jolt.X, jolt.Y));
            yield return Wait.Frame;
            if (Stage.Clock.Delta == 0)
            {
                // In a pause the picture stands straight.
                Turn(Vector2.Zero, atOnce: true);
                yield return Wait.GameFrame;
            }
        }

        Turn(Vector2.Zero, atOnce: true);
        isRunning = false;

        // The next shake is as strong, unless another strength is chosen before it.
        if (shakeType >= 0)
        {
            shake = typeValues[shakeType].Begin();
        }
    }

    /// <summary>Turns the camera by some degrees, and so moves the picture.</summary>
    private void Turn(Vector2 angles, bool atOnce = false)
    {
        if (mainCam.Exists())
        {
            Vector3 now = mainCam.Node.LocalRotation;
            var goal = new Vector3(angles, 0);
            bool glides = smooth && !atOnce;
            mainCam.Node.LocalRotation = glides ? Vector3.Lerp(now, goal, Math.Min(1, smoothAmount * Stage.Clock.Delta)) : goal;
        }
    }

    /// <summary>One strength of the shake.</summary>
    /// <param name="amount">The strength at the beginning, in degrees.</param>
    /// <param name="duration">How long the shake lasts, as <see cref="Shake"/> counts it: 0.012 stands for about 0.2 seconds.</param>
    public readonly record struct TypeValue(float amount, float duration)
    {
        public Shake Begin() => new(amount, duration);
    }
}
