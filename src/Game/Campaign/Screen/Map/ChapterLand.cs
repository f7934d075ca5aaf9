using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The picture of a land with what lies on it; the root of a page in its package.</summary>
public sealed class ChapterLand : Component
{
    public Tov_StageUI[] stages = [];

    /// <summary>The trail to each stage.</summary>
    public Node[] line = [];

    /// <summary>How the airship sails past these stages.</summary>
    public AnimationGraph ship;

    /// <summary>The land's tune, and the drums that its battles add.</summary>
    public SoundClip tune;

    public SoundClip? drums;
}
