/*
 * Tests sound from file bytes to samples: WAV in several codings, Ogg as a built-in asset, MP3
 * there and back, damaged files and recording from a microphone. SoundFiles makes the test data,
 * and SoundClip.Read hands out samples from a given position. Lossy formats change single samples,
 * so their results go through AssertHalfASecondOfTheTone, which checks pitch and loudness instead.
 */
using System.Runtime.InteropServices;
using Engine.Assets;
using Engine.Audio;
using Engine.Platform;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class SoundClipTests : EngineTest
{
    private const int Rate = 44_100;

    [Theory]
    [InlineData(1, 8, "C040")]
    [InlineData(1, 12, "004000C0")]
    [InlineData(1, 16, "004000C0")]
    [InlineData(1, 20, "0000400000C0")]
    [InlineData(1, 24, "0000400000C0")]
    [InlineData(3, 32, "0000003F000000BF")]
    public void Wav_files_are_read_in_every_common_coding(short coding, short bits, string data)
    {
        // Each row holds 0.5 and then -0.5. With 8 bits the middle is 128, so C0 gives (192 - 128)
        // / 128 = 0.5. Wider whole numbers are signed with the low byte first: 0040 is 16384, and
        // 16384 / 32768 = 0.5. Coding 3 holds floats.
        SoundClip clip = SoundClip.Decode(SoundFiles.Wav(Convert.FromHexString(data), coding, bits))!;
        var values = new float[3];

        // Three values are asked for but the file has two, so Read returns 2 and leaves the third
        // at zero.
        Assert.Equal((2, 8000), (clip.Read(values), clip.Rate));
        Assert.Equal([0.5f, -0.5f, 0], values);
    }

    [Fact]
    public void An_ogg_file_loads_as_an_asset_and_a_wrong_one_is_one_log_line()
    {
        App.PackagePath = TempFolder;
        AtomicFile.Write(Path.Combine(BuiltIn.Folder, "tone.ogg"), SoundFiles.Ogg(SoundFiles.Tone(Rate, Rate), Rate, TempFolder));
        // Starts like a real Ogg file, so it gets past a check of the first four bytes and has to
        // fail later.
        AtomicFile.WriteText(Path.Combine(BuiltIn.Folder, "noise.ogg"), "OggS and then nothing that makes sense");

        SoundClip clip = BuiltIn.Load<SoundClip>("tone")!;
        var values = new float[Rate / 2];
        // Starts a quarter of a second in, which leaves out the edges of the tone.
        clip.Read(values, Rate / 4);

        Assert.Equal(1, clip.Length, 0.05);
        AssertHalfASecondOfTheTone(values);
        Assert.Null(BuiltIn.Load<SoundClip>("noise"));
        ExpectError("noise.ogg");
    }

    [Theory]
    [InlineData(Mp3RateMode.Off, 8, 22_050)]
    [InlineData(Mp3RateMode.Abr, 128, Rate)]
    public void A_voice_message_survives_encoding_and_comes_back_as_stereo(Mp3RateMode mode, int kilobits, int rate)
    {
        Assert.SkipUnless(Mp3Encoder.IsAvailable, "This machine has no MP3 encoder.");
        var decoder = new Mp3Decoder(Mp3Encoder.Encode(SoundFiles.Wav(SoundFiles.Tone(rate, rate), rate), kilobits, mode));
        List<short> stereo = [];
        var block = new byte[4096];
        for (int count; (count = decoder.Read(block)) > 0;)
            stereo.AddRange(MemoryMarshal.Cast<byte, short>(block.AsSpan(0, count)));

        // Pairs the samples into left and right, then skips a quarter of a second, because MP3
        // coding puts a delay before the sound.
        short[][] frames = [.. stereo.Chunk(2).Skip(decoder.Rate / 4).Take(decoder.Rate / 2)];
        Assert.All(frames, frame => Assert.Equal(frame[0], frame[1]));
        AssertHalfASecondOfTheTone([.. frames.Select(frame => frame[0] / 32768f)]);
    }

    [Theory]
    [InlineData("wav")]
    [InlineData("ogg")]
    [InlineData("mp3")]
    public void Damaged_files_never_raise(string kind)
    {
        float[] tone = SoundFiles.Tone(2000, Rate);
        // Built by hand, so the MP3 case needs no encoder on the machine: 4 + 413 = 417 bytes a
        // frame.
        byte[] silentMp3Frame = [0xFF, 0xFB, 0x90, 0xC0, .. new byte[413]];
        byte[] file = kind switch
        {
            "wav" => SoundFiles.Wav(tone, Rate),
            "ogg" => SoundFiles.Ogg(tone, Rate, TempFolder),
            _ => [.. Enumerable.Repeat(silentMp3Frame, 5).SelectMany(frame => frame)],
        };
        // The undamaged file must decode, or the rounds below would prove nothing.
        Assert.NotNull(SoundClip.Decode(file));

        // The fixed seed gives the same damage in each run, so a failure can be repeated.
        var random = new Random(1);
        for (int round = 0; round < 200; round++)
        {
            byte[] damaged = file[..random.Next(1, file.Length)];
            // Even rounds change a byte anywhere, odd ones within the first 60, where the headers
            // are.
            damaged[random.Next(round % 2 == 0 ? damaged.Length : Math.Min(damaged.Length, 60))] = (byte)random.Next(256);
            Assert.True(SoundClip.Decode(damaged) is null or { Length: > 0 });
            // Streamed reading meets the damage only while it reads, so InvalidDataException is
            // allowed here. The start moves by 30 a round, up to 5970, which lies beyond the end
            // of the 2000-sample tone.
            Assert.True(Record.Exception(() => new SoundClip(SoundFile.Open(new ByteSection(damaged), streamed: true)).Read(new float[9000], round * 30))
                is null or InvalidDataException);
        }
    }

    [Fact]
    public void The_microphone_fills_its_clip_and_then_stops()
    {
        // Without a device there is no clip and no exception.
        Assert.Null(Microphone.Start(loop: false, 2, 8000));
        Microphone.Device = new SyntheticCapture(seconds => seconds < 1 ? 0.25f : -0.25f);
        SoundClip clip = Microphone.Start(loop: false, 2, 8000)!;

        Pass(1.5);
        // 1.5 seconds at 8000 samples a second are 12,000.
        Assert.Equal((true, 12_000), (Microphone.IsCapturing, Microphone.Position));
        Pass(1);
        var values = new float[2];
        // Sample 7999 is the last of the first second and 8000 opens the next, so the pair
        // straddles the change from 0.25 to -0.25.
        clip.Read(values, 7999);

        Assert.False(Microphone.IsCapturing);
        Assert.Equal([0.25f, -0.25f], values);
    }

    private static void AssertHalfASecondOfTheTone(float[] values)
    {
        // Counts the rises through zero, one per cycle. About 220 in half a second means a tone
        // near 440 Hz.
        Assert.InRange(values.Zip(values[1..]).Count(pair => pair is { First: < 0, Second: >= 0 }), 218, 222);
        Assert.InRange(values.Max(), 0.4, 0.6);
    }
}
