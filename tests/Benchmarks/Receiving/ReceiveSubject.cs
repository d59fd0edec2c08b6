using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Engine;
using glib;
using Pbdef;

namespace Velquin.Benchmarks;

/// <summary>
/// Small notifications from a loopback socket through the game's channel to a listener, in a loop of 60 frames a second with
/// logging off. The sender repeats one prepared block, so that all that is allocated in the process is the client's.
/// </summary>
internal sealed class ReceiveSubject : ISubject
{
    private const int MessagesInBlock = 1000;
    private const int BlocksInRound = 1000;
    private const int Rounds = 5;

    // What may be on its way at once. Without a bound the channel's lists would grow with whatever stalls the main thread.
    private const int MostUnheard = 100_000;

    private static readonly TimeSpan Frame = TimeSpan.FromSeconds(1.0 / 60);

    private long _heard;

    public string Word => "receive";

    public string Description => "small messages from a loopback socket to their listener";

    public void Run(string[] arguments)
    {
        Debug.enabled = false;
        MainThread.Claim();
        G.Initialize();
        Loom.Init();

        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var channel = new TcpCommunicationChannel();
        channel.Initialize(IPAddress.Loopback.ToString(), ((IPEndPoint)listener.LocalEndpoint).Port, false, null);
        channel.AddMsgListener((uint)CmdId.COnline, _ => Volatile.Write(ref _heard, _heard + 1));
        channel.Connect();
        using Socket server = listener.AcceptSocket();

        var message = new OnlineRsp { ServerTime = 1_767_225_600_000 };
        byte[] packet = PtlPackageUtil.CreatePtlPackage(message, (uint)CmdId.COnline, 0, false, null).GetBuffer()!;
        byte[] block = [.. Enumerable.Repeat(packet, MessagesInBlock).SelectMany(bytes => bytes)];
        (double Seconds, double Bytes)[] rounds = [.. Enumerable.Range(0, 1 + Rounds).Select(_ => Measure(server, block))];
        channel.Close();

        double seconds = Race.Median(rounds.Skip(1).Select(round => round.Seconds));
        double allocated = Race.Median(rounds.Skip(1).Select(round => round.Bytes));
        long messageSize = SizeOfMessage();
        Console.WriteLine($"{1 / seconds:N0} messages a second, {allocated:0.00} B allocated for each; the message is {messageSize} B");
        Race.PrintBar("µs a message (50,000 a second)", seconds * 1e6, 20);
        Race.PrintBar("bytes a message beside itself", allocated - messageSize, 0.5);
    }

    private static long SizeOfMessage()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        GC.KeepAlive(new OnlineRsp());
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>Time and allocation for one message.</summary>
    private (double Seconds, double Bytes) Measure(Socket server, byte[] block)
    {
        const int Messages = MessagesInBlock * BlocksInRound;
        _heard = 0;
        var sender = new Thread(() =>
        {
            for (int sent = 0; sent < Messages; sent += MessagesInBlock)
            {
                while (sent - Volatile.Read(ref _heard) > MostUnheard)
                    Thread.Sleep(1);
                server.Send(block);
            }
        });

        long allocated = GC.GetTotalAllocatedBytes(precise: true);
        long start = Stopwatch.GetTimestamp();
        sender.Start();
        while (_heard < Messages)
        {
            GameLoop.Step();
            Thread.Sleep(Frame);
        }
        return (Stopwatch.GetElapsedTime(start).TotalSeconds / Messages, (double)(GC.GetTotalAllocatedBytes(true) - allocated) / Messages);
    }
}
