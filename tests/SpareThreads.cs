using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Tests hold their threads while they wait for servers of the same process, which need threads too: without spare ones requests run out of time.</summary>
internal static class SpareThreads
{
    [ModuleInitializer]
    internal static void Provide() => ThreadPool.SetMinThreads(8 * Environment.ProcessorCount, 8 * Environment.ProcessorCount);
}
