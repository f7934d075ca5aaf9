namespace Hollin.TovRPG;

/// <summary>The field holds a number of the sound list, or 0 for silence. The build refuses numbers that aren't there.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SoundNumberAttribute : Attribute;
