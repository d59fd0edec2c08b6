namespace Velquin.Benchmarks;

/// <summary>Something to measure. Each has a folder of its own; the program finds every class that implements this.</summary>
internal interface ISubject
{
    /// <summary>What chooses it on the command line.</summary>
    string Word { get; }

    string Description { get; }

    /// <param name="arguments">What follows the word.</param>
    void Run(string[] arguments);
}
