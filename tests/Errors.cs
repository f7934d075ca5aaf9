using System.Collections.Concurrent;
using System.Reflection;
using Stagecraft;
using Tests;
using Xunit;
using Xunit.v3;

[assembly: AssemblyFixture(typeof(Errors))]
[assembly: Errors.FailTheTest]

namespace Tests;

/// <summary>Every error or exception that client or server log during a test fails that test, unless the test has announced it here.</summary>
public sealed class Errors : IDisposable
{
    private static readonly ConcurrentDictionary<string, (string Test, LogWatch Watch)> Watches = new();

    public Errors() => LogWatch.Finder = static () => TestContext.Current.Test is { } test
        ? Watches.GetOrAdd(test.UniqueID, _ => (test.TestDisplayName, new LogWatch())).Watch
        : null;

    /// <summary>The test is about to cause an error with each of these texts in it, and fails if one doesn't come.</summary>
    public static void Expect(params string[] texts) => Array.ForEach(texts, LogWatch.Current!.Expect);

    /// <summary>For errors that come only in some cases of a test.</summary>
    public static void Allow(params string[] texts) => Array.ForEach(texts, LogWatch.Current!.Allow);

    /// <summary>What was logged while a test's class was disposed comes too late for that test, so it fails the run.</summary>
    public void Dispose() => FailOn([.. Watches.Values.SelectMany(static entry => entry.Watch.TakeFaults().Select(fault => $"After {entry.Test}: {fault}"))]);

    private static void FailOn(string[] faults) => Assert.True(faults.Length == 0, string.Join('\n', faults));

    [AttributeUsage(AttributeTargets.Assembly)]
    internal sealed class FailTheTestAttribute : BeforeAfterTestAttribute
    {
        public override void After(MethodInfo methodUnderTest, IXunitTest test) => FailOn(LogWatch.Current!.Finish());
    }
}
