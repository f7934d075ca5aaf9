namespace Hollin.TovRPG;

/// <summary>The sounds that the game plays by number. The content builder makes the table from <c>content/sounds</c>.</summary>
public sealed class SoundList : StaticTable<SoundList.Param>
{
    public sealed class Param
    {
        /// <summary>The sound's number.</summary>
        public int id;

        /// <summary>
        /// The clip in package "sound". What a hero says is named by the voice's four letters, a hyphen and the occasion, as in "lads-cheer".
        /// </summary>
        public string filename = "";

        /// <summary>How many may sound at once.</summary>
        public int maxplay;

        /// <summary>For what a single hero says, as in "lads-die", the hero's model. For all other sounds it is a remark.</summary>
        public string info = "";
    }
}
