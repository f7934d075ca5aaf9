using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A small theatre in which one hero stands, large, before the scenery of its element. Its template is <c>menuui/hero-stage</c>.</summary>
public class HeroFigure : Component
{
    /// <summary>The seconds for which a hero cheers, and those between two small movements of a waiting one.</summary>
    private const float CheerTime = 2.2f, FidgetInterval = 7;

    public Node heroPos;
    public Picture scenery;

    /// <summary>The light behind a hero who cheers.</summary>
    public Picture rays;

    /// <summary>The id of the hero on the stage, or of the last one.</summary>
    private int shownId;

    /// <summary>The seconds for which the hero has stood still, and for which it goes on cheering.</summary>
    private float restTime, cheerLeft;

    /// <summary>The hero's figure on the stage.</summary>
    public Node? Model { get; private set; }

    /// <summary>Moves the hero.</summary>
    private Animator? Puppet => Model?.GetBelow<Animator>();

    /// <summary>Moves the place on which the hero stands, and the light behind it.</summary>
    private Animator Theatre => Get<Animator>()!;

    /// <summary>Brings a hero on the stage. Nothing changes if that hero is there already.</summary>
    public void Show(int heroId)
    {
        if (heroId == shownId && Model.Exists())
        {
            return;
        }

        Clear();
        shownId = heroId;
        int element = Tov_Data.Instance.GetHeroParam(heroId)!.Element;
        scenery.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("backdrop", $"element-{element}");
        Model = Tov_AssetLoader.Instance.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroPos);
        if (Model != null)
        {
            HeroPortrait.Pose(Model, "idle");

            // The hero stands much larger here than on the field.
            HeroPortrait.UseCloseUpPictures(Model, heroId);
            Theatre.Play("enter");
        }
    }

    public void Clear()
    {
        Model?.Destroy();
        Model = null;
        restTime = 0;
        cheerLeft = 0;
    }

    /// <summary>Lets the hero jump for joy in a light of this colour.</summary>
    public void Cheer(Colour light)
    {
        rays.Colour = light;
        cheerLeft = CheerTime;
        Puppet?.Play("victory");

        // Without this flag the animator would go back to "idle" at once.
        Puppet?.SetFlag("victory", true);
        Theatre.Play("shine");
    }

    protected override void OnUpdate()
    {
        if (Puppet is not { } puppet)
        {
            return;
        }

        cheerLeft -= Stage.Clock.Delta;
        puppet.SetFlag("victory", cheerLeft > 0);
        restTime = puppet.IsInState("idle") ? restTime + Stage.Clock.Delta : 0;
        if (restTime > FidgetInterval)
        {
            // This also ends the state "idle", so the next rest begins at 0.
            puppet.Play("idle2");
        }
    }
}
