using System.Runtime;
using Hollin.TovRPG.Desktop;

Terminal.Connect();

// Players give no options, and needn't wait until the classes that read them are loaded.
int result = 0;
if ((args.Length == 0 ? new Options() : CommandLine.Read(args, out result)) is not { } options)
{
    return result;
}

// Pictures are large, and clearing their memory up must not hold a frame.
GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
return new DesktopProgram(options).Run();
