using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Velquin.ContentPacker.Authoring;

namespace Velquin.ContentPacker;

/// <summary>A line of a source file; line 0 is the file as a whole.</summary>
internal readonly record struct SourceLine(string File, int Line = 0)
{
    private static readonly ConcurrentDictionary<Assembly, bool> WritesContent = [];

    /// <summary>The line that asks for something now: the caller's or, where a helper asks, the one that called the helper.</summary>
    public static SourceLine OfAuthor(string callerFile, int callerLine)
    {
        // A frame only knows the line on which its statement begins, so the caller's own line is better.
        var frames = new StackTrace(1, true).GetFrames().TakeWhile(frame => frame.GetMethod()?.DeclaringType != typeof(SourceLine));
        StackFrame[] content = [.. frames.Where(IsContent)];
        return content is [var caller, ..] && IsHelper(caller) ? AuthorIn(content) : new(callerFile, callerLine);
    }

    /// <summary>Does work that this line asked for. Whatever fails in it becomes a mistake that has a line.</summary>
    public T Run<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception failure)
        {
            StackFrame[] content = [.. new StackTrace(failure, true).GetFrames().Where(IsContent)];
            SourceLine line = content is [] ? this : AuthorIn(content);
            throw ContentException.In(line.File, line.Line, failure);
        }
    }

    public void Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>The innermost line outside the helpers, if not all are theirs.</summary>
    private static SourceLine AuthorIn(StackFrame[] content)
    {
        StackFrame frame = Array.Find(content, frame => !IsHelper(frame)) ?? content[0];
        return new(frame.GetFileName()!, frame.GetFileLineNumber());
    }

    /// <summary>Content is written in projects that refer to the packer.</summary>
    private static bool IsContent(StackFrame frame) => frame.GetFileName() != null && WritesContent.GetOrAdd(
        frame.GetMethod()!.Module.Assembly,
        assembly => assembly.GetReferencedAssemblies().Any(used => used.Name == typeof(SourceLine).Assembly.GetName().Name));

    private static bool IsHelper(StackFrame frame)
    {
        for (MemberInfo? member = frame.GetMethod(); member != null; member = member.DeclaringType)
        {
            if (member.IsDefined(typeof(HelperAttribute)))
                return true;
        }
        return false;
    }
}
