using System.Security.Cryptography;

/// <summary>
/// The form of an enciphered file: a mark, nonce and tag, then the content under AES-GCM. It keeps content from casual eyes and
/// tells a wrong key or a damaged file; it proves no origin, since every player has the key.
/// </summary>
internal static class AssetCipher
{
    public const int KeyLength = 16;
    public const int Overhead = TagAt + TagLength;

    private const int NonceAt = 4;
    private const int NonceLength = 12;
    private const int TagAt = NonceAt + NonceLength;
    private const int TagLength = 16;

    // Readers tell plain files by their first bytes, so these must look like no text, archive, assembly or bundle.
    private static ReadOnlySpan<byte> Mark => [0x9F, 0xC1, 0xE7, 0x01];

    /// <summary>Fills <paramref name="output"/>, which is <see cref="Overhead"/> bytes longer than the content.</summary>
    public static void Encipher(ReadOnlySpan<byte> plain, ReadOnlySpan<byte> key, Span<byte> output)
    {
        // The nonce follows from the content, so that packing an unchanged file again does not make players download it again.
        Span<byte> nonce = output.Slice(NonceAt, NonceLength);
        HMACSHA256.HashData(key, plain).AsSpan(0, NonceLength).CopyTo(nonce);
        Mark.CopyTo(output);
        using var aes = new AesGcm(key, TagLength);
        aes.Encrypt(nonce, plain, output[Overhead..], output.Slice(TagAt, TagLength));
    }

    /// <summary>
    /// Leaves the content at the start of the buffer and answers its length, or -1. A buffer without the mark stays as it is.
    /// </summary>
    public static int DecipherInPlace(Span<byte> buffer, ReadOnlySpan<byte> key)
    {
        if (buffer.Length < Overhead || !buffer.StartsWith(Mark))
            return -1;

        Span<byte> content = buffer[Overhead..];
        try
        {
            using var aes = new AesGcm(key, TagLength);
            aes.Decrypt(buffer.Slice(NonceAt, NonceLength), content, buffer.Slice(TagAt, TagLength), content);
        }
        catch (AuthenticationTagMismatchException)
        {
            return -1;
        }

        content.CopyTo(buffer);
        return content.Length;
    }
}
