namespace Hollin.TovRPG;

/// <summary>The sounds that the game plays by number. The content builder makes the table from <c>content/sounds</c>.</summary>
public sealed class SoundList : StaticTable<SoundList.Param>
{
    public sealed class Param
    {
        /// <summary>The sound's number.</summary>
        public int id;

        /// <summary>Clip in package "sound". A voice has five characters, then "die" or "drop".</summary>
        public string filename = "";

        /// <summary>How many may sound at once.</summary>
        public int maxplay;

        /// <summary>Model of the hero whose voice it is.</summary>
        public string info = "";
    }
}
