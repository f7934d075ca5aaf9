using Stagecraft;

namespace Hollin.TovRPG;

// The land behind the battle fades while a hero has its great moment.
public sealed partial class Tov_SceneController
{
    private const float FadeSpeed = 3;

    /// <summary>How near a colour must come to its aim.</summary>
    private const float Near = 0.05f;

    [State]
    public Routine? colorFade;

    /// <summary>Fades the land behind the battle.</summary>
    public void ChangeSceneColor(float r, float g, float b, float a)
    {
        colorFade?.Stop();
        colorFade = StartRoutine(Fade(new Colour(r, g, b, a)));
    }

    private IEnumerator<Wait> Fade(Colour target)
    {
        LandShade? land = sceneMap.Exists() ? sceneMap.background?.Get<LandShade>() : Node.GetBelow<LandShade>();
        if (land == null)
        {
            yield break;
        }

        Colour now = land.Tint;
        do
        {
            now = Colour.Lerp(now, target, Stage.Clock.Delta * FadeSpeed);
            Tint(land, now);
            yield return Wait.Frame;
        }
        while (MathF.Abs(now.R - target.R) >= Near);
        Tint(land, target);
    }

    /// <summary>What stands on the land goes dark with it.</summary>
    private static void Tint(LandShade land, Colour colour)
    {
        land.Tint = colour;
        foreach (Node thing in Tov_MapObjectManager.Instance.mapObject.Concat(Tov_NPCManager.Instance.npcObject))
        {
            if (thing.Exists())
            {
                thing.Get<Tov_SpriteColor>()?.SetSpriteColor(colour);
            }
        }
    }
}
