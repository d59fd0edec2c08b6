using System.Buffers;
using System.Diagnostics;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;
using Google.Protobuf;
using Protocol;
using Net = Peers.Net;
using Official = Peers.Official;

namespace Velquin.Benchmarks;

/// <summary>Our message classes, slots and all, beside those of Google.Protobuf and protobuf-net.</summary>
internal sealed class CodecSubject : ISubject
{
    private const string Yardstick = "Google.Protobuf";
    private const int FreshStarts = 15;

    // Keeps results alive, so that the compiler cannot leave their making out.
    private static object? _sink;

    public string Word => "codec";

    public string Description => "decoding and encoding messages; publish first for the precompiled first login";

    public void Run(string[] arguments)
    {
        switch (arguments)
        {
            case ["steady"]:
                CompareAll();
                break;
            case ["first", string who, string file]:
                Console.WriteLine(TimeFirstLogin(who == Yardstick, File.ReadAllBytes(file)));
                break;
            default:
                CompareFirstLogins();
                // A large nursery, so that few collections fall into a turn; only a new process takes it.
                Environment.SetEnvironmentVariable("DOTNET_GCgen0size", "0x8000000");
                Console.Write(Dotnet.Run(Dotnet.ThisProgram, Word, "steady"));
                break;
        }
    }

    private static void CompareAll()
    {
        Compare<Net.LoginRsp>("Login answer", Payloads.Login(), bytes => Pbdef.LoginRsp.Parser.ParseFrom(bytes), new(0.50, 0.15, 0.60));
        Compare<Net.NormalBattleRecordData>(
            "Battle record", Payloads.Battle(), bytes => Pbdef.NormalBattleRecordData.Parser.ParseFrom(bytes), new(0.52, 0.20, 0.75));
        Compare<Net.SkillConfArr>("Table", Payloads.Skills(), bytes => Pbdef.SKILL_CONF_ARR.Parser.ParseFrom(bytes), new(0.60, 0.40, 0.72));
        Compare<Net.OnlineRsp>("Heartbeat", Payloads.Heartbeat(), bytes => Pbdef.OnlineRsp.Parser.ParseFrom(bytes), new(0.50, 0.65, 0.16));
    }

    private static void Compare<TNet>(string title, Google.Protobuf.IMessage payload, Func<byte[], Protocol.IMessage> parse, Bar bar)
    {
        byte[] bytes = payload.ToByteArray();
        MessageParser parser = payload.Descriptor.Parser;
        Google.Protobuf.IMessage official = parser.ParseFrom(bytes);
        Protocol.IMessage ours = parse(bytes);
        TNet net = ProtoBuf.Serializer.Deserialize<TNet>(bytes.AsMemory());
        if (!ours.ToByteArray().SequenceEqual(bytes))
            throw new InvalidOperationException($"{title}: our bytes differ from those of {Yardstick}.");

        Result[] decoding = Race.Run($"{title}, {bytes.Length:N0} bytes: decode",
            new(Yardstick, () => _sink = parser.ParseFrom(bytes)),
            new("ours", () => _sink = parse(bytes)),
            new("protobuf-net", () => _sink = ProtoBuf.Serializer.Deserialize<TNet>(bytes.AsMemory())));
        Race.PrintBar("time", decoding[1].Ratio, bar.Decode);
        Race.PrintBar("bytes allocated", (double)decoding[1].AllocatedBytes / decoding[0].AllocatedBytes, bar.Allocation);

        var buffer = new ArrayBufferWriter<byte>(2 * bytes.Length + 256);
        var writer = new WireWriter();
        Result[] encoding = Race.Run($"{title}: encode into a reused buffer",
            new(Yardstick, () =>
            {
                buffer.ResetWrittenCount();
                official.WriteTo(buffer);
            }),
            new("ours", () =>
            {
                writer.Clear();
                ours.WriteTo(writer);
            }),
            new("protobuf-net", () =>
            {
                buffer.ResetWrittenCount();
                ProtoBuf.Serializer.Serialize(buffer, net);
            }));
        Race.PrintBar("time", encoding[1].Ratio, bar.Encode);
    }

    private void CompareFirstLogins()
    {
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, Payloads.Login().ToByteArray());
        double Start(string who) => double.Parse(Dotnet.Run(Dotnet.ThisProgram, Word, "first", who, file));
        (double Official, double Ours)[] times = [.. Enumerable.Range(0, FreshStarts).Select(_ => (Start(Yardstick), Start("ours")))];
        File.Delete(file);

        using var image = new PEReader(File.OpenRead(typeof(WireReader).Assembly.Location));
        bool isPrecompiled = image.PEHeaders.CorHeader!.ManagedNativeHeaderDirectory.Size > 0;
        double ratio = Race.Median(times.Select(time => time.Ours / time.Official));
        Console.WriteLine($"First login answer of a process, {(isPrecompiled ? "precompiled" : "not precompiled")}");
        Console.WriteLine($"  {Yardstick} {Race.Median(times.Select(time => time.Official)):0.0} ms, "
            + $"ours {Race.Median(times.Select(time => time.Ours)):0.0} ms");
        if (isPrecompiled)
            Race.PrintBar("time", ratio, 0.50);
    }

    /// <summary>Milliseconds. A heartbeat comes first, as in the game, and pays for loading the library.</summary>
    private static double TimeFirstLogin(bool isOfficial, byte[] bytes)
    {
        _sink = isOfficial ? Official.OnlineRsp.Parser.ParseFrom([16, 1]) : Pbdef.OnlineRsp.Parser.ParseFrom([16, 1]);
        long start = Stopwatch.GetTimestamp();
        _sink = isOfficial ? OfficialLogin(bytes) : OurLogin(bytes);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    // Methods of their own, so that their classes are loaded while the clock runs.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static object OfficialLogin(byte[] bytes) => Official.LoginRsp.Parser.ParseFrom(bytes);

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static object OurLogin(byte[] bytes) => Pbdef.LoginRsp.Parser.ParseFrom(bytes);

    /// <summary>The most that we may take of the yardstick's time and memory.</summary>
    private readonly record struct Bar(double Decode, double Encode, double Allocation);
}
