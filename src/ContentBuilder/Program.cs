using ContentBuilder;
using ContentBuilder.Building;

// ContentBuilder                                makes the packages
// ContentBuilder --sheet PACKAGE FILE [NAME]    also draws the package's sprites, or those with NAME in their names, into FILE.png
string root = Folders.FindRoot(AppContext.BaseDirectory);
var build = new ContentBuild(root, Steps.All());
IReadOnlyList<string> problems = build.Run();
foreach (string problem in problems)
{
    Console.Error.WriteLine(problem);
}

if (args is ["--sheet", var package, var file, .. var names])
{
    SpriteSheet.Write(root, Path.Combine(build.Folders.Packages, package), file, names.FirstOrDefault() ?? "");
}

return problems.Count == 0 ? 0 : 1;
