using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Heroes on screens: face, name and figure.</summary>
public static class HeroPortrait
{
    /// <summary>The drawing order of figures. It is above everything of the interface that lies behind them.</summary>
    private const int FigureOrder = 10;

    public static Sprite? Face(int hero) => Tov_AssetLoader.Instance.GetSpriteFromFile("uicharacterthumnail", $"{hero}");

    /// <summary>The small face of a hero, and the portraits that players choose.</summary>
    /// <param name="id">The hero, or the number of the portrait. 0, for a player who has chosen none, gives the first one.</param>
    public static Sprite? Small(int id) => Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"{Math.Max(id, 1)}_s");

    /// <summary>The same picture as <see cref="Small"/>, under the name by which screens that don't open ask for it.</summary>
    public static Sprite? SmallOnDormantScreens(int id) => Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"{id}_7");

    public static string Name(int hero) => Tov_Language.STR_Data(Tov_Data.Instance.GetHeroParam(hero)?.name ?? "");

    /// <summary>Lets a hero's figure stand in its place on a screen, as on the field but without the circle at its feet.</summary>
    /// <param name="figure">A copy of the hero's template.</param>
    /// <param name="pose">The flag of its animator that starts the pose, such as "idle" or "victory".</param>
    public static void Pose(Node figure, string pose)
    {
        figure.LocalPosition = Vector2.Zero;
        figure.Get<Tov_UnitUIManager>()?.HideSelectCircle();
        figure.GetBelow<Animator>()?.SetFlag(pose, true);
        if (figure.GetBelow<Tov_ObjectSorting>() is { } sorting)
        {
            sorting.SetSortingLayer("UI");
            sorting.SetOrders(FigureOrder);
        }
    }

    /// <summary>Puts the figures of a squad on their places, from which the caller has taken older figures away. Hero 0 leaves its place empty.</summary>
    /// <param name="heroes">The ids of the heroes.</param>
    /// <param name="places">A place for each hero.</param>
    /// <param name="pose">The flag of their animators that starts the pose.</param>
    public static void Stand(int[] heroes, Node[] places, string pose)
    {
        foreach ((int hero, Node place) in heroes.Zip(places))
        {
            string template = hero.ToString(CultureInfo.InvariantCulture);
            if (hero > 0 && Tov_AssetLoader.Instance.InstantiateFromFile("hero", template, place) is { } figure)
            {
                Pose(figure, pose);
            }
        }
    }

    /// <summary>Puts a hero's figure on a place, instead of the one that stands there. Hero 0 leaves the place empty.</summary>
    public static void Replace(int hero, Node place, string pose)
    {
        Array.ForEach([.. place.Children], static figure => figure.Destroy());
        Stand([hero], [place], pose);
    }

    /// <summary>Gives a figure its more detailed pictures, for a place where it stands much larger than on the field.</summary>
    public static void UseCloseUpPictures(Node figure, int hero)
    {
        foreach (SpriteView view in figure.GetAllBelow<SpriteView>(inactiveToo: true))
        {
            view.Sprite = Tov_AssetLoader.Instance.Find<Sprite>($"closeup{hero}", view.Sprite?.Name ?? "") ?? view.Sprite;
        }
    }
}
