namespace Velquin.ContentPacker.Shipping;

/// <summary>The packing side of the client's asset cipher.</summary>
public static class Cipher
{
    /// <summary>Enciphers under the key of the file's name, as its reader expects.</summary>
    public static byte[] Encipher(byte[] plain, string path) =>
        QenCLoader.MoveQenFiles(plain, QenCLoaderHelper.GetCLoaderOrder(Path.GetFileName(path)))!;
}
