using Velquin.SchemaCompiler;

try
{
    switch (args)
    {
        case ["classes", string schemaFolder, string outputFolder]:
            ClassFiles.Write(Schema.Read(schemaFolder), outputFolder);
            return 0;
        case ["peers", string schemaFolder, string outputFolder, .. string[] roots]:
            PeerFiles.Write(Schema.Read(schemaFolder), roots, outputFolder);
            return 0;
        default:
            Console.Error.WriteLine("""
                SchemaCompiler classes SCHEMA OUTPUT           our classes for the whole schema
                SchemaCompiler peers SCHEMA OUTPUT MESSAGE...  some messages for the libraries that the benchmark compares with
                """);
            return 2;
    }
}
catch (SchemaException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
