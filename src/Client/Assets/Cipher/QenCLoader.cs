using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

/// <summary>Enciphers and deciphers whole files. The key of a file comes from <see cref="QenCLoaderHelper"/>.</summary>
[EditorOnlyClass]
public static unsafe class QenCLoader
{
    /// <summary>The enciphered length of that many plain bytes.</summary>
    public static int GetTextureMoveLen(int len) => QenCLoaderHelper.uvz_wqit_count(len);

    /// <summary>Enciphers into a new buffer; null on failure. The same content and key always give the same bytes.</summary>
    public static byte[]? MoveQenFiles(byte[]? rawData, byte[] bk)
    {
        if (rawData is not { Length: > 0 })
            return rawData;

        var output = new byte[GetTextureMoveLen(rawData.Length)];
        return Call(QenCLoaderHelper.uvz_wqit_move, rawData, bk, output) == 0 ? output : null;
    }

    public static byte[]? MoveQenFilesS(byte[]? rawData, string? k) =>
        string.IsNullOrEmpty(k) ? rawData : MoveQenFiles(rawData, Encoding.UTF8.GetBytes(k));

    /// <summary>Deciphers into a new buffer; null for a wrong key and for damaged or plain data.</summary>
    public static byte[]? LineUpIxTexture(byte[]? encodeData, byte[] bk)
    {
        if (encodeData is not { Length: > 0 })
            return encodeData;

        var output = new byte[encodeData.Length];
        int length = Call(QenCLoaderHelper.uvz_wqit_rst, encodeData, bk, output);
        return length < 0 ? null : output[..length];
    }

    public static byte[]? LineUpIxTextureS(byte[]? encodeData, string? k) =>
        string.IsNullOrEmpty(k) ? encodeData : LineUpIxTexture(encodeData, Encoding.UTF8.GetBytes(k));

    /// <summary>Deciphers in place: the first <paramref name="resultSize"/> bytes are the content. Negative is failure.</summary>
    public static byte[]? LineUpIxTextureInSc(byte[]? encodeData, byte[] bk, out int resultSize)
    {
        resultSize = encodeData is { Length: > 0 } ? Call(QenCLoaderHelper.uvz_wqit_rst, encodeData, bk, encodeData) : 0;
        return encodeData;
    }

    /// <summary>A copy in unmanaged memory, which the caller frees with <see cref="Marshal.FreeHGlobal"/>.</summary>
    public static nint ConvertBytesToIntPtr(byte[] byteList)
    {
        nint copy = Marshal.AllocHGlobal(byteList.Length);
        Marshal.Copy(byteList, 0, copy, byteList.Length);
        return copy;
    }

    public static byte[] ConvertIntPtrToBytes(nint ptr, int ptrLen) => Bytes(ptr, ptrLen).ToArray();

    internal static int ix_res_lct(int len) => checked(len + AssetCipher.Overhead);

    internal static int il_rst_move(nint input, int inLen, nint key, nint output, int outLen)
    {
        if (outLen != ix_res_lct(inLen))
            return -1;

        AssetCipher.Encipher(Bytes(input, inLen), Bytes(key, AssetCipher.KeyLength), Bytes(output, outLen));
        return 0;
    }

    internal static int il_rst_rst(nint input, int inLen, nint key, nint output, int outLen)
    {
        if (outLen < inLen)
            return -1;

        if (input != output)
            Bytes(input, inLen).CopyTo(Bytes(output, outLen));
        return AssetCipher.DecipherInPlace(Bytes(output, inLen), Bytes(key, AssetCipher.KeyLength));
    }

    private static int Call(Func<nint, int, nint, nint, int, int> entry, byte[] input, byte[] key, byte[] output)
    {
        // The entry points take the key without a length and always read 16 bytes.
        byte[] fitting = key.Length == AssetCipher.KeyLength ? key : SHA256.HashData(key);
        fixed (byte* from = input, with = fitting, to = output)
            return entry((nint)from, input.Length, (nint)with, (nint)to, output.Length);
    }

    private static Span<byte> Bytes(nint address, int length) => new((void*)address, length);
}
