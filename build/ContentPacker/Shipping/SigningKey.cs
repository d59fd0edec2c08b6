using System.Security.Cryptography;
using System.Text;
using Engine.Platform;

namespace Velquin.ContentPacker.Shipping;

/// <summary>The publisher's key, with which file maps are signed. Whoever has its file can run code on every player's machine.</summary>
public static class SigningKey
{
    /// <summary>Reads the key, which is made first when there is none yet.</summary>
    public static ECDsa Open(string file)
    {
        var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (File.Exists(file))
            new SourceLine(file).Run(() => key.ImportFromPem(File.ReadAllText(file)));
        else
            AtomicFile.Write(file, Encoding.ASCII.GetBytes(key.ExportPkcs8PrivateKeyPem()), onlyForUser: true, durable: true);
        return key;
    }
}
