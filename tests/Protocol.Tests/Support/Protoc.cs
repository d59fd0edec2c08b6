/*
 * Runs the official compiler as a child process to encode, decode and describe messages. The
 * constructor writes a wrapper schema that imports the schema files and has one field for each of
 * Samples.Types. Encode, Decode and Describe all pass through Run, which hands over that schema,
 * so the temporary folder must last until Dispose deletes it.
 */
using System.Diagnostics;
using System.Text;
using Google.Protobuf.Reflection;

namespace Protocol.Tests;

/// <summary>The official compiler as a judge. It works on one wrapper message whose field N is our Nth message, named "mN".</summary>
public sealed class Protoc : IDisposable
{
    private static readonly string SchemaFolder = (string)AppContext.GetData("SchemaFolder")!;

    private readonly string _folder = Directory.CreateTempSubdirectory("velquin-protoc").FullName;

    public Protoc()
    {
        File.WriteAllLines(Path.Combine(_folder, "Wrapper.proto"),
        [
            "syntax = \"proto3\";",
            .. Directory.GetFiles(SchemaFolder, "*.proto").Select(path => $"import \"{Path.GetFileName(path)}\";"),
            "message Wrapper {",
            .. Samples.Types.Select((type, index) => $"{SchemaName(type)} m{index + 1} = {index + 1};"),
            "}",
        ]);
    }

    /// <summary>
    /// Reflection gives a nested class as Pbdef.A+Types+B, while the schema calls it Pbdef.A.B.
    /// </summary>
    public static string SchemaName(MessageType type) => type.Type.FullName!.Replace("+Types+", ".");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The deterministic option sorts maps by key, without which their bytes could not be compared.
    /// </summary>
    public byte[] Encode(string text) => Run(Encoding.UTF8.GetBytes(text), "--encode=Wrapper", "--deterministic_output");

    public string[] Decode(byte[] bytes) => Encoding.UTF8.GetString(Run(bytes, "--decode=Wrapper")).Split('\n');

    /// <summary>The schema files as the official compiler understands them.</summary>
    public FileDescriptorProto[] Describe()
    {
        string path = Path.Combine(_folder, "descriptors");
        // Without the imports the set would hold just the wrapper, which is filtered out below.
        Run([], "--include_imports", $"--descriptor_set_out={path}");
        return [.. FileDescriptorSet.Parser.ParseFrom(File.ReadAllBytes(path)).File.Where(file => file.Name != "Wrapper.proto")];
    }

    private byte[] Run(byte[] input, params string[] options)
    {
        string[] arguments = [$"-I{SchemaFolder}", $"-I{_folder}", .. options, "Wrapper.proto"];
        using Process process = Process.Start(new ProcessStartInfo((string)AppContext.GetData("Protoc")!, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        using var output = new MemoryStream();
        // Both outputs are drained while another thread writes the input; done in turn, a full
        // pipe could leave the two processes waiting for each other.
        Task reading = process.StandardOutput.BaseStream.CopyToAsync(output);
        Task<string> errors = process.StandardError.ReadToEndAsync();
        Task.Run(() =>
        {
            using Stream pipe = process.StandardInput.BaseStream;
            // Disposing the pipe after this tells the compiler that its input has ended.
            pipe.Write(input);
        });

        reading.Wait();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0, errors.Result);
        return output.ToArray();
    }
}
