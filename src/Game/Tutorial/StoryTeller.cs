namespace Hollin.TovRPG;

/// <summary>Who talks on the story overlay. It decides which of the overlay's buttons show, and whether popups lie above or below it.</summary>
public enum StoryTeller
{
    /// <summary>A stage's story, which can be hurried and skipped.</summary>
    Story,

    /// <summary>The opening, which has a skip button of its own and pictures that must not be dimmed.</summary>
    Opening,

    /// <summary>The main guide, which the player may leave.</summary>
    MainGuide,

    /// <summary>The guide of a mode, which may have to talk about a popup.</summary>
    ContentsGuide,
}
