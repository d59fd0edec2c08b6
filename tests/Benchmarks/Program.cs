/*
 * Picks the subject whose word equals the first argument, hands it the remaining arguments and
 * ends with 0; without a match it lists the subjects, ordered by word, on the error stream and
 * ends with 2.
 */
using System.Globalization;
using Velquin.Benchmarks;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

ISubject[] subjects = [.. typeof(ISubject).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(ISubject)))
    .Select(type => (ISubject)Activator.CreateInstance(type)!)
    .OrderBy(subject => subject.Word)];

if (args.Length > 0 && Array.Find(subjects, subject => subject.Word == args[0]) is { } chosen)
{
    chosen.Run(args[1..]);
    return 0;
}

Console.Error.WriteLine("dotnet run -c Release --project tests/Benchmarks -- SUBJECT");
foreach (ISubject subject in subjects)
    Console.Error.WriteLine($"  {subject.Word,-12}{subject.Description}");
return 2;
