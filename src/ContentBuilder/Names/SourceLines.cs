using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace ContentBuilder.Names;

/// <summary>Finds the line of source that a place in a compiled method was made from.</summary>
internal static class SourceLines
{
    /// <summary>"file(line)", or the method's name where the assembly has no symbols.</summary>
    public static string Of(MethodBase method, int offset, string root)
    {
        string symbols = Path.ChangeExtension(method.Module.Assembly.Location, ".pdb");
        if (File.Exists(symbols))
        {
            using var provider = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(symbols));
            MetadataReader reader = provider.GetMetadataReader();
            SequencePoint point = reader.GetMethodDebugInformation(MetadataTokens.MethodDefinitionHandle(method.MetadataToken))
                .GetSequencePoints().LastOrDefault(point => !point.IsHidden && point.Offset <= offset);
            bool isFound = !point.Document.IsNil;
            if (isFound)
            {
                return $"{Path.GetRelativePath(root, reader.GetString(reader.GetDocument(point.Document).Name))}({point.StartLine})";
            }
        }

        return $"{method.DeclaringType?.Name}.{method.Name}";
    }
}
