namespace Hollin.TovRPG;

/// <summary>Dialogue of the guides: a sheet for each guide, a row for each step.</summary>
public sealed class TutorialDialog : StaticTable<TutorialDialog.Param>
{
    public sealed class Param
    {
        public int step;

        /// <summary>Number of the portrait.</summary>
        public int thumnail;

        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <summary>How the dialogue box comes in.</summary>
        public int effectType;

        /// <summary>The side on which the speaker stands, as in <see cref="Tov_StoryDialog"/>.</summary>
        public int direction;
    }
}

/// <summary>What is said before and after a stage. One table a stage, named "stage" and the stage's number; it has no sheets.</summary>
public sealed class StoryDialog
{
    public List<Param> param = [];

    public sealed class Param
    {
        /// <summary>0 before the battle, else after it.</summary>
        public int type;
        public int step;
        public int thumbnail;

        [TextKey]
        public string name = "";

        [TextKey]
        public string message = "";

        /// <summary>How the dialogue box comes in.</summary>
        public int effectType;

        /// <summary>The side on which the speaker stands, as in <see cref="Tov_StoryDialog"/>.</summary>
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

        /// <summary>Clip in package "sound". A voice has five characters, then "die" or "drop".</summary>
        public string filename = "";

        /// <summary>How many may sound at once.</summary>
        public int maxplay;

        /// <summary>Model of the hero whose voice it is.</summary>
        public string info = "";
    }
}
