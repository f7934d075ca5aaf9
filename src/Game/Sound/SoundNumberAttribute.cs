namespace Hollin.TovRPG;

/// <summary>Marks a field that holds a number of the sound list, or 0 for silence. The build refuses numbers that aren't in the list.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SoundNumberAttribute : Attribute;
