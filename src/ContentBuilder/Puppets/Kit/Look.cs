using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>Who somebody is and what they wear: one line of looks.json.</summary>
/// <param name="Group">The element of a hero, or "bosses", "soldiers", "walkers", "cast".</param>
/// <param name="Weapon">The kind of weapon, such as "axe". It chooses the sounds and the sparks of attacks, and what a hero shoots.</param>
/// <param name="Stance">How the arms are held at rest, such as "bow" or "twin". It follows from the pieces; see <see cref="Rig.StanceFor"/>.</param>
/// <param name="Build">The name of an unusual body, such as "giant", or null.</param>
/// <param name="Scale">Factor on the size.</param>
/// <param name="PortraitZoom">Above 1 comes nearer to the face.</param>
/// <param name="Pieces">Names of pieces by kind; a second weapon stands under "off".</param>
/// <param name="Colours">The colours of the pieces' classes, such as "skin" and "hair".</param>
/// <param name="EnemyColours">The same on the enemy's side; only soldiers change theirs.</param>
public sealed record Look(
    int Id,
    string Name,
    string Gender,
    string Group,
    string Weapon,
    string Stance,
    string? Build,
    float Scale,
    float PortraitZoom,
    IReadOnlyDictionary<string, List<string>> Pieces,
    IReadOnlyDictionary<string, SKColor> Colours,
    IReadOnlyDictionary<string, SKColor> EnemyColours)
{
    /// <summary>The kind of its unit, which is also the name of the package with the unit's template. Bosses are units of the kind "hero".</summary>
    public string Kind => Group switch
    {
        "soldiers" => "soldier",
        "walkers" => "walker",
        "cast" => "cast",
        _ => "hero",
    };

    /// <summary>Whether it is a hero, a boss or a soldier, and not one of those who only walk or speak.</summary>
    public bool Fights => Kind is "hero" or "soldier";
}
