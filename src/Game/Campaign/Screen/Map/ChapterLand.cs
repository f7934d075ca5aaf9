using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A land's picture with its stages. It is the root of the template "page" in the land's package.</summary>
public sealed class ChapterLand : Component
{
    public Tov_StageUI[] stages = [];

    /// <summary>The trail to each stage.</summary>
    public Node[] line = [];

    /// <summary>The animation that sails the airship past these stages.</summary>
    public AnimationGraph ship;

    public SoundClip tune;

    /// <summary>The drums that the land's battles add to its tune.</summary>
    public SoundClip? drums;
}
