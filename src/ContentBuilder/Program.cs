using ContentBuilder;
using ContentBuilder.Building;

// ContentBuilder [ROOT]                      makes the packages
// ContentBuilder [ROOT] --sheet PACKAGE FILE also writes a picture of the package's sprites
int sheet = Array.IndexOf(args, "--sheet");
string root = args.Length > 0 && sheet != 0 ? Path.GetFullPath(args[0]) : Folders.FindRoot(AppContext.BaseDirectory);
var build = new ContentBuild(root, Steps.All());
IReadOnlyList<string> problems = build.Run();
foreach (string problem in problems)
{
    Console.Error.WriteLine(problem);
}

if (sheet >= 0)
{
    SpriteSheet.Write(Path.Combine(build.Folders.Packages, args[sheet + 1]), args[sheet + 2]);
}

return problems.Count == 0 ? 0 : 1;
