using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes and discards objects through their pool, where there is one.</summary>
public static class Tov_Utility
{
    /// <summary>
    /// Takes a copy from the pool of that name, in the state in which it was returned. Without such a pool it makes a new copy. Only that one is put under the
    /// parent.
    /// </summary>
    public static Node Instantiate(Node template, string name, Node? parent) =>
        kObjectPool.Instance.PopFromPool(name) ?? Stage.Current.Copy(template, parent);

    /// <summary>Gives a copy back to the pool of that name, or destroys it if there is none.</summary>
    public static void Destroy(Node copy, string name)
    {
        if (!kObjectPool.Instance.PushToPool(name, copy))
        {
            copy.Destroy();
        }
    }
}
