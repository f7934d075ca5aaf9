namespace Hollin.TovRPG;

/// <summary>Dialogue of the guides: a sheet for each guide, a row for each step.</summary>
public sealed class TutorialDialog : StaticTable<TutorialDialog.Param>
{
    public sealed class Param
    {
        /// <summary>The place of the row, counted from 1.</summary>
        public int step;

        /// <summary>The speaker's portrait, which is named by the hero's id.</summary>
        public int thumnail;

        /// <summary>The speaker's name.</summary>
        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <summary>A number for the dialogue box's animation. All rows have 0, the only way in which the box comes in.</summary>
        public int effectType;

        /// <summary>The side on which the speaker stands: one of the constants of <see cref="Tov_StoryDialog"/>.</summary>
        public int direction;
    }
}

/// <summary>What is said before and after a stage. One table a stage, named "stage" and the stage's number; it has no sheets.</summary>
public sealed class StoryDialog
{
    public List<Param> param = [];

    public sealed class Param
    {
        /// <summary>0 for what is said before the battle; anything else comes after it.</summary>
        public int type;

        /// <summary>The line's number, which counts from 1 through the parts before and after the battle.</summary>
        public int step;

        // The speaker's portrait and name and the words are as in a guide's dialogue.
        public int thumbnail;

        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <inheritdoc cref="TutorialDialog.Param.effectType"/>
        public int effectType;

        /// <inheritdoc cref="TutorialDialog.Param.direction"/>
        public int direction;
    }
}

/// <summary>Tips of the loading screen.</summary>
public sealed class TipMessage : StaticTable<TipMessage.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string message = "";
    }
}
