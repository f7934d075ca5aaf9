using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A figure of the opening, with the more detailed pictures of a close-up. Clips direct it through <see cref="pose"/> and <see cref="shade"/>.</summary>
public sealed class Actor : Component
{
    /// <summary>The flags of the figure's animation, by <see cref="pose"/>.</summary>
    private static readonly string[] Poses = ["", "walk", "run", "victory"];

    /// <summary>The id of a hero, a boss or one of the cast. Like <see cref="order"/>, it counts only when the figure is made.</summary>
    public int look;

    /// <summary>The number that is added to the drawing orders of the figure's pieces.</summary>
    public int order;

    /// <summary>The figure's action: 0 to stand, 1 to walk, 2 to run, 3 to cheer.</summary>
    public int pose;

    /// <summary>The part of the figure's colours that is black. At 1 it is only a shadow.</summary>
    public float shade;

    private Animator? puppet;
    private SpriteView[] pieces = [];

    protected override void OnStarted()
    {
        puppet = Tov_AssetLoader.Instance.InstantiateFromFile("units", $"look-{look}", Node)?.Get<Animator>();
        pieces = [.. Node.GetAllBelow<SpriteView>()];
        DepthSorting.Lift(Node, order);
        HeroPortrait.UseCloseUpPictures(Node, look);
    }

    protected override void OnLateUpdate()
    {
        for (int i = 1; i < Poses.Length; i++)
        {
            puppet?.SetFlag(Poses[i], i == pose);
        }

        foreach (SpriteView piece in pieces)
        {
            piece.Colour = piece.Colour with { R = 1 - shade, G = 1 - shade, B = 1 - shade };
        }
    }
}
