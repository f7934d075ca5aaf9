namespace Hollin.TovRPG;

/// <summary>Dialogue of the guides: a sheet for each guide, a row for each step.</summary>
public sealed class TutorialDialog : StaticTable<TutorialDialog.Param>
{
    public sealed class Param
    {
        public int step;

        /// <summary>The number of the speaker's portrait.</summary>
        public int thumnail;

        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <summary>The number of the animation with which the dialogue box opens.</summary>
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
        public int step;
        public int thumbnail;

        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <summary>The number of the animation with which the dialogue box opens.</summary>
        public int effectType;

        /// <summary>The side on which the speaker stands: one of the constants of <see cref="Tov_StoryDialog"/>.</summary>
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

public sealed class SoundList : StaticTable<SoundList.Param>
{
    public sealed class Param
    {
        /// <summary>The number by which code, clips and templates play the sound.</summary>
        public int id;

        /// <summary>The clip in package "sound". For a hero's voice it is five characters followed by "die" or "drop".</summary>
        public string filename = "";

        /// <summary>How many of the sound may play at once.</summary>
        public int maxplay;

        /// <summary>The model of the hero whose voice it is.</summary>
        public string info = "";
    }
}
