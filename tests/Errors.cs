using System.Collections.Concurrent;
using System.Reflection;
using Stagecraft;
using Tests;
using Xunit;
using Xunit.v3;

[assembly: AssemblyFixture(typeof(Errors))]
[assembly: Errors.FailTheTest]

namespace Tests;

/// <summary>Makes a test fail when client or server log an error or an exception during it, unless the test has announced that here.</summary>
public sealed class Errors : IDisposable
{
    private static readonly ConcurrentDictionary<string, (string Test, LogWatch Watch)> Watches = new();

    public Errors() => LogWatch.Finder = static () => TestContext.Current.Test is { } test
        ? Watches.GetOrAdd(test.UniqueID, _ => (test.TestDisplayName, new LogWatch())).Watch
        : null;

    /// <summary>Announces an error for each of these texts, which stands in its message. The test fails if one of them doesn't come.</summary>
    public static void Expect(params string[] texts) => Array.ForEach(texts, LogWatch.Current!.Expect);

    /// <summary>Announces errors that may come, but needn't.</summary>
    public static void Allow(params string[] texts) => Array.ForEach(texts, LogWatch.Current!.Allow);

    /// <summary>
    /// Makes the whole run fail when something was logged after a test, while its class was disposed. That comes too late for the test itself.
    /// </summary>
    public void Dispose() => FailOn(
    [
        .. Watches.Values.SelectMany(static entry => entry.Watch.TakeFaults().Select(fault => $"After {entry.Test}: {fault}")),
    ]);

    private static void FailOn(string[] faults) => Assert.True(faults.Length == 0, string.Join('\n', faults));

    [AttributeUsage(AttributeTargets.Assembly)]
    internal sealed class FailTheTestAttribute : BeforeAfterTestAttribute
    {
        public override void After(MethodInfo methodUnderTest, IXunitTest test) => FailOn(LogWatch.Current!.Finish());
    }
}
