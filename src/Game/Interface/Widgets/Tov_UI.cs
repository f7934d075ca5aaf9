using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>The class of a screen's root, of which a scene has only one.</summary>
public abstract class Tov_UI<T> : kISingleton<T>
    where T : Tov_UI<T>, new()
{
    /// <summary>The screen on the stage. Only its template can make one; code that may run without it uses <c>InstanceOrNone</c>.</summary>
    public static new T Instance
    {
        get
        {
            if (InstanceOrNone == null)
            {
                throw new InvalidOperationException($"There is no {typeof(T).Name} in this scene.");
            }

            // Unlike InstanceOrNone, this remembers the screen, so that the next look-up needs no search.
            return kISingleton<T>.Instance;
        }
    }

    /// <summary>The scale of the screen. Reserved: nothing reads it.</summary>
    public Vector2 Scaler => Node.LocalScale;
}
