using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>The one root of a screen.</summary>
public abstract class Tov_UI<T> : kISingleton<T>
    where T : Tov_UI<T>, new()
{
    public Vector2 Scaler => Node.LocalScale;
}
