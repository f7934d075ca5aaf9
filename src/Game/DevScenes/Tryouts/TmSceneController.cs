using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>
/// A plain singleton, which shows that the subclass in a scene is found in place of its base. <see cref="TestManager"/> asks for it. In spite of its name it
/// controls no scene.
/// </summary>
public sealed class TmSceneController : kCSingleton
{
    public override string ClassName => nameof(TmSceneController);

    /// <summary>Reserved: nothing calls it.</summary>
    public void REF() => Log.Info($"{ClassName} REF");
}
