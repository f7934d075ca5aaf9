/*
 * Checks by reflection that each concrete request class has a handler at its endpoint, and that
 * both name the same body and answer types. Make builds a request just to read its page, and
 * Records reads the type arguments from the generic base of either side.
 */
using System.Reflection;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

public sealed class HandlerTests
{
    [Fact]
    public void Every_request_has_a_handler_with_the_same_records()
    {
        var wrong = new List<string>();
        IEnumerable<Type> requests = typeof(Tov_NetProtocol).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(Tov_NetProtocol)) && !type.IsAbstract);
        foreach (Type type in requests)
        {
            // Nobody sends this request itself, but only its subclass Tov_NetPvp2SlotSetting.
            if (type == typeof(Tov_NetPvpSlotSetting))
            {
                continue;
            }

            string endpoint = Make(type).page;
            // A missing handler counts as wrong too. The order matters, body first and answer
            // second.
            bool fits = Handler.Of(endpoint) is { } handler
                && Records(type, typeof(Tov_NetRequest<,>)).SequenceEqual(Records(handler.GetType(), typeof(Handler<,>)));
            if (!fits)
            {
                wrong.Add(endpoint);
            }
        }

        // Mismatches are gathered first, so one run names them all.
        Assert.Empty(wrong);
    }

    /// <summary>Makes a request, with nothing for what its constructor wants.</summary>
    private static Tov_NetProtocol Make(Type type)
    {
        ConstructorInfo constructor = type.GetConstructors().Single();
        // Parameters without a default get a zero value or an empty object, so their types must
        // allow creation without arguments.
        return (Tov_NetProtocol)constructor.Invoke([.. constructor.GetParameters().Select(static parameter =>
            parameter.HasDefaultValue ? parameter.DefaultValue : Activator.CreateInstance(parameter.ParameterType))]);
    }

    /// <summary>The records of body and answer with which a class fills its generic base.</summary>
    private static Type[] Records(Type type, Type generic)
    {
        Type? found = type;
        while (found is not { IsGenericType: true } || found.GetGenericTypeDefinition() != generic)
        {
            found = found!.BaseType;
        }

        return found.GetGenericArguments();
    }
}
