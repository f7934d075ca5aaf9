using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>Who somebody is and what they wear: one line of looks.json.</summary>
/// <param name="Group">The element of a hero, or "bosses", "soldiers", "walkers", "cast".</param>
/// <param name="Weapon">The class for rules and sounds; how it is held follows from the pieces.</param>
/// <param name="PortraitZoom">Above 1 comes nearer to the face.</param>
/// <param name="Pieces">Names of pieces by kind; a second weapon stands under "off".</param>
/// <param name="Colours">By class.</param>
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
    IReadOnlyDictionary<string, SKColor> EnemyColours);
