using System.Reflection;
using Engine.Platform;
using Engine.Routines;

namespace Engine.Assets;

/// <summary>What all bundles share: the list of those that are loaded, the kinds of asset, and the types that files may name.</summary>
public static class AssetStore
{
    // Replaced, never changed, because decoding reads them on other threads.
    private static volatile Bundle[] _bundles = [];
    private static volatile AssetKind[] _kinds = EngineAssetKinds.All();

    // Weak, so that being known does not keep a script module loaded.
    private static readonly List<WeakReference<Assembly>> Assemblies = [new(typeof(AssetStore).Assembly)];

    // Sweeps run one at a time: each holds up every thread, and on a busy machine they would pile up.
    private static readonly Lock Sweeping = new();
    private static volatile int _sweepsBegun;

    static AssetStore() => GameLoop.Resetting += () => Array.ForEach(_bundles, bundle => bundle.Unload(withObjects: true));

    /// <summary>In the order of loading.</summary>
    public static IReadOnlyList<Bundle> Bundles => _bundles;

    internal static IReadOnlyList<AssetKind> Kinds => _kinds;

    /// <summary>Adds a kind of asset, in place of an earlier one of its name.</summary>
    public static void RegisterKind(AssetKind kind) => _kinds = [.. _kinds.Where(other => other.Name != kind.Name), kind];

    /// <summary>Lets files name the components, data assets and records of an assembly. The one registered last is asked first.</summary>
    public static void RegisterTypes(Assembly assembly)
    {
        Assemblies.RemoveAll(known => !known.TryGetTarget(out Assembly? other) || other == assembly);
        Assemblies.Insert(0, new WeakReference<Assembly>(assembly));
    }

    /// <summary>Forgets the asset: the next load reads it anew, and whoever holds it keeps it whole.</summary>
    public static void Unload(EngineObject? asset)
    {
        if (asset is null || AssetAddress.Of(asset) is not { } address)
            return;

        IEnumerable<Catalogue> catalogues = address.Bundle == BuiltIn.BundleName ? [BuiltIn.Catalogue] : _bundles.Select(b => b.Catalogue);
        foreach (Catalogue catalogue in catalogues.Where(catalogue => catalogue.IsNamed(address.Bundle)))
            catalogue.Matches(address.Name).FirstOrDefault(file => ReferenceEquals(file.Living, asset))?.Forget();
    }

    /// <summary>Collects every asset that nobody refers to; done when their graphics memory has been freed too.</summary>
    public static Wait UnloadUnused()
    {
        var operation = new Operation();
        int begunBefore = _sweepsBegun;
        MainThread.RunInBackground(
            () =>
            {
                lock (Sweeping)
                {
                    // One that began after this call has found all that this one would.
                    if (_sweepsBegun != begunBefore)
                        return true;

                    _sweepsBegun++;

                    // Unlike an ordinary collection, this one closes the gaps and gives the room back to the system.
                    GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
                    GC.WaitForPendingFinalizers();
                    return true;
                }
            },
            _ =>
            {
                NativeHeap.Trim();
                operation.Finish();
            });
        return operation;
    }

    internal static AssetKind? KindNamed(string name) => Array.Find(_kinds, kind => kind.Name == name);

    /// <summary>What references to the bundle of that name lead to: the one that was loaded first, of those that somebody vouches for.</summary>
    internal static Catalogue? CatalogueNamed(string name) => name == BuiltIn.BundleName
        ? BuiltIn.Catalogue
        : Array.Find(_bundles, bundle => bundle.Catalogue.Origin.MayAct() && bundle.Catalogue.IsNamed(name))?.Catalogue;

    /// <summary>A class of a registered assembly that can be made and is a <paramref name="basis"/>.</summary>
    internal static Type TypeNamed(string name, Type basis)
    {
        // Arguments of a generic type may name any assembly of the runtime.
        if (name.Length > 0 && !name.AsSpan().ContainsAny("[],&*\\"))
        {
            foreach (WeakReference<Assembly> known in Assemblies)
            {
                if (known.TryGetTarget(out Assembly? assembly)
                    && assembly.GetType(name) is { IsAbstract: false, ContainsGenericParameters: false } type && type.IsAssignableTo(basis))
                {
                    return type;
                }
            }
        }

        throw new InvalidDataException($"\"{name}\" is no known {basis.Name}");
    }

    internal static Bundle? Add(Bundle? bundle)
    {
        _bundles = bundle is null ? _bundles : [.. _bundles, bundle];
        return bundle;
    }

    internal static void Remove(Bundle bundle) => _bundles = Array.FindAll(_bundles, other => !ReferenceEquals(other, bundle));
}
