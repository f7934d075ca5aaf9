using Stagecraft;

namespace Hollin.TovRPG;

// The colour of the land behind the battle, which fades while a hero casts by hand.
public partial class Tov_SceneController
{
    /// <summary>The fade that runs, or the last one.</summary>
    [State]
    public Routine? colorFade;

    /// <summary>Fades the land behind the battle.</summary>
    public void ChangeSceneColor(float r, float g, float b, float a)
    {
        colorFade?.Stop();

        // A developer's scene may have land without a map.
        LandShade? land = sceneMap.Exists() ? sceneMap.background?.Get<LandShade>() : Node.GetBelow<LandShade>();
        if (land != null)
        {
            colorFade = StartRoutine(ColourFade.Run(land.Tint, new Colour(r, g, b, a), colour => Tint(land, colour)));
        }
    }

    /// <summary>Tints the land, and the things and people on it.</summary>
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
