using System.Buffers.Binary;
using Engine;
using glib;
using Protocol;

/// <summary>Builds request packages, and reads and writes big-endian numbers.</summary>
public static class PtlPackageUtil
{
    private static ulong s_uid;

    public static PtlPackage CreatePtlPackage(IMessage message, uint cmdId, uint seq, bool doSymCrypt, string? symCryptKey)
    {
        NetUtils.AddDefaultProtoFields(message);
        byte[] body = ProtocolHelper.Serialize(message);
        PtlHeader header = CreateHeader(body, cmdId, seq);
        PtlHeader.EncryptDecryptContent(body);
        return new PtlPackage(header, doSymCrypt ? EncodeWithSymCrypt(body, symCryptKey) : body);
    }

    /// <param name="body">Not yet scrambled.</param>
    public static PtlHeader CreateHeader(byte[] body, uint cmdId, uint seq)
    {
        RememberUid();
        return new PtlHeader
        {
            Magic = PtlHeader.MagicNumber,
            Version = 1,
            Uid = Volatile.Read(ref s_uid),
            CmdId = cmdId,
            Seq = seq,
            BodyLength = (uint)body.Length,
            Cksum = PtlHeader.CalcCksum(body),
        };
    }

    /// <summary>The place for a cipher. None is applied, whatever the key.</summary>
    public static byte[] EncodeWithSymCrypt(byte[] bytes, string? key) => bytes;

    /// <inheritdoc cref="EncodeWithSymCrypt"/>
    public static byte[] DecodeWithSymCrypt(byte[] bytes, string? key) => bytes;

    public static byte[] GetPtlBody(byte[] bytes, bool doSymCrypt, string? key) => doSymCrypt ? DecodeWithSymCrypt(bytes, key) : bytes;

    // Binary readers and writers are little-endian on every machine.
    public static void WriteUInt16(BinaryWriter writer, ushort value) => writer.Write(SwapUInt16(value));

    public static void WriteUInt32(BinaryWriter writer, uint value) => writer.Write(SwapUInt32(value));

    public static void WriteUInt64(BinaryWriter writer, ulong value) => writer.Write(SwapUInt64(value));

    public static ushort ReadUInt16(BinaryReader reader) => SwapUInt16(reader.ReadUInt16());

    public static uint ReadUInt32(BinaryReader reader) => SwapUInt32(reader.ReadUInt32());

    public static ulong ReadUInt64(BinaryReader reader) => SwapUInt64(reader.ReadUInt64());

    public static ushort SwapUInt16(ushort value) => BinaryPrimitives.ReverseEndianness(value);

    public static uint SwapUInt32(uint value) => BinaryPrimitives.ReverseEndianness(value);

    public static ulong SwapUInt64(ulong value) => BinaryPrimitives.ReverseEndianness(value);

    /// <summary>
    /// Copies the player's id out of the session's store, which only the main thread may read. A channel calls this before it
    /// connects, because the relogin request is built on a worker thread.
    /// </summary>
    internal static void RememberUid()
    {
        if (MainThread.IsCurrent)
            Volatile.Write(ref s_uid, G.S.DataSystem.Get(UserDataKey.uid) as ulong? ?? 0);
    }
}
