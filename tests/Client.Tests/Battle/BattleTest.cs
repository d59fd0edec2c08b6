using Engine.Assets;
using glib;
using Protocol;

namespace Client.Tests;

/// <summary>Base of tests that bring their own tables and bundles to a battle.</summary>
public abstract class BattleTest(params string[] alsoListed) : BundleTest(alsoListed)
{
    protected static void ShipFiles(string bundle, Action<BundleWriter> fill)
    {
        var writer = new BundleWriter(bundle);
        fill(writer);
        ShipBundle(bundle, Enciphered(bundle, writer.ToBytes()));
    }

    protected static void LoadTable(IMessage table)
    {
        string name = table.GetType().Name[..^"_ARR".Length];
        Ship($"PBDatas/{name}.pbdata", table.ToByteArray());
        Finish(G.ConfDataSystem.LoadConfAsync(name));
    }
}
