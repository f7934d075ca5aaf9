using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>
/// Gives the process more threads. Tests hold theirs while they wait for servers of the same process, which need threads too, and without spare ones
/// requests would run out of time.
/// </summary>
internal static class SpareThreads
{
    [ModuleInitializer]
    internal static void Provide() => ThreadPool.SetMinThreads(8 * Environment.ProcessorCount, 8 * Environment.ProcessorCount);
}
