using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Runtime.Loader;
using ContentBuilder;
using ContentBuilder.Building;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class UsedCodeTests
{
    /// <summary>
    /// A step of the build runs again when code has changed that <see cref="UsedCode"/> finds. If it missed something of the game or the engine, packages would
    /// stay as they were after a change there. The compiler's own list of all that the builder names tells whether anything is missed.
    /// </summary>
    [Fact]
    public void Everything_that_the_builder_names_of_the_game_is_found()
    {
        MemberInfo[] roots = [typeof(ContentBuild).Assembly.EntryPoint!, .. Steps.All().Select(static step => step.GetType())];
        HashSet<string> found = [.. roots.SelectMany(static root => new UsedCode(root).Members)
            .Select(static member => member is Type type ? type.FullName! : $"{member.DeclaringType!.FullName}.{member.Name}")];

        Assert.Empty(NamedOutside().Except(found));
    }

    [Fact]
    public void Code_whose_cases_have_changed_places_counts_as_changed()
    {
        Assert.Equal(MarkOfSwitch(0, 1), MarkOfSwitch(0, 1));
        Assert.NotEqual(MarkOfSwitch(0, 1), MarkOfSwitch(1, 0));
    }

    /// <summary>The mark of a method that returns 0 or 1, whose switch leads from each case to the answer at that place.</summary>
    private static string MarkOfSwitch(params int[] answers)
    {
        var assembly = new PersistedAssemblyBuilder(new AssemblyName("Sample"), typeof(object).Assembly);
        TypeBuilder type = assembly.DefineDynamicModule("Sample").DefineType("Sample", TypeAttributes.Public);
        ILGenerator code = type.DefineMethod("Answer", MethodAttributes.Public | MethodAttributes.Static, typeof(int), [typeof(int)]).GetILGenerator();
        Label[] places = [code.DefineLabel(), code.DefineLabel()];
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Switch, [.. answers.Select(answer => places[answer])]);
        for (int i = 0; i < places.Length; i++)
        {
            code.MarkLabel(places[i]);
            code.Emit(OpCodes.Ldc_I4, i);
            code.Emit(OpCodes.Ret);
        }

        type.CreateType();
        using var file = new MemoryStream();
        assembly.Save(file);
        file.Position = 0;
        return new UsedCode(new AssemblyLoadContext(name: null).LoadFromStream(file).GetType("Sample")!.GetMethod("Answer")!).Mark;
    }

    private static IEnumerable<string> NamedOutside()
    {
        using var file = new PEReader(File.OpenRead(typeof(ContentBuild).Assembly.Location));
        MetadataReader reader = file.GetMetadataReader();
        foreach (MemberReferenceHandle handle in reader.MemberReferences)
        {
            MemberReference member = reader.GetMemberReference(handle);
            if (TypeOf(reader, member) is { Kind: HandleKind.TypeReference } parent && NameOf(reader, (TypeReferenceHandle)parent) is { } type)
            {
                yield return $"{type}.{reader.GetString(member.Name)}";
            }
        }
    }

    /// <summary>The type that has a member. For one of a generic type it is the type as it is written, without its arguments.</summary>
    private static EntityHandle TypeOf(MetadataReader reader, MemberReference member)
    {
        if (member.Parent.Kind != HandleKind.TypeSpecification)
        {
            return member.Parent;
        }

        BlobReader signature = reader.GetBlobReader(reader.GetTypeSpecification((TypeSpecificationHandle)member.Parent).Signature);
        if (signature.ReadSignatureTypeCode() != SignatureTypeCode.GenericTypeInstance)
        {
            return default;
        }

        // Before the type stands whether it is a class or a struct.
        signature.ReadByte();
        return signature.ReadTypeHandle();
    }

    /// <summary>The full name of a type of the game or the engine, or null for those of libraries.</summary>
    private static string? NameOf(MetadataReader reader, TypeReferenceHandle handle)
    {
        TypeReference type = reader.GetTypeReference(handle);
        string name = reader.GetString(type.Name);
        if (type.ResolutionScope.Kind == HandleKind.TypeReference)
        {
            return NameOf(reader, (TypeReferenceHandle)type.ResolutionScope) is { } outer ? $"{outer}+{name}" : null;
        }

        string assembly = reader.GetString(reader.GetAssemblyReference((AssemblyReferenceHandle)type.ResolutionScope).Name);
        return assembly == typeof(Tov_Data).Assembly.GetName().Name || assembly == typeof(Sprite).Assembly.GetName().Name
            ? $"{reader.GetString(type.Namespace)}.{name}"
            : null;
    }
}
