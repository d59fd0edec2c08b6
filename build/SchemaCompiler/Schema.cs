using System.Text.Json;

namespace Velquin.SchemaCompiler;

/// <summary>Everything in the schema folder: the .proto files, enums.json and the two command tables.</summary>
internal sealed class Schema
{
    private readonly string _folder;

    private Schema(string folder)
    {
        _folder = folder;
        Files = [.. ProtoFiles.Read(folder), ReadEnumerations(Path.Combine(folder, "enums.json"))];
        Messages = Files.SelectMany(file => file.Messages).ToDictionary(message => message.Name);
    }

    public SchemaFile[] Files { get; }

    /// <summary>The messages that are not nested, by name.</summary>
    public Dictionary<string, Message> Messages { get; }

    public static Schema Read(string folder) => new(folder);

    /// <summary>Reads lines of three columns: a name of CmdId or a number, the message sent and the one received ("-" for none).</summary>
    public CommandTable ReadCommands(string fileName)
    {
        string path = Path.Combine(_folder, fileName);
        Dictionary<string, int> ids = Files.SelectMany(file => file.Enumerations)
            .Single(type => type.Name == "CmdId").Values.ToDictionary();
        var table = new CommandTable([], []);
        foreach ((int index, string line) in File.ReadLines(path).Index())
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            string place = $"{path}({index + 1})";
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [string command, string sent, string received])
                throw new SchemaException(place, "Three columns are expected.");
            if (!ids.TryGetValue(command, out int id) && !int.TryParse(command, out id))
                throw new SchemaException(place, $"CmdId has no value {command}.");
            AddCommand(table.Sent, id, sent, place);
            AddCommand(table.Received, id, received, place);
        }
        return table;
    }

    private static SchemaFile ReadEnumerations(string path)
    {
        using var document = JsonDocument.Parse(File.ReadAllBytes(path), new() { CommentHandling = JsonCommentHandling.Skip });
        IEnumerable<Enumeration> enumerations = document.RootElement.EnumerateObject().Select(type =>
            new Enumeration(type.Name, [.. type.Value.EnumerateObject().Select(value => (value.Name, value.Value.GetInt32()))]));
        return new SchemaFile("Enumerations", [], [.. enumerations]);
    }

    private void AddCommand(Dictionary<int, string> direction, int id, string message, string place)
    {
        if (message == "-")
            return;
        if (!Messages.ContainsKey(message))
            throw new SchemaException(place, $"There is no message {message}.");
        if (direction.ContainsValue(message) || !direction.TryAdd(id, message))
            throw new SchemaException(place, $"{message} or its command is listed twice.");
    }
}
