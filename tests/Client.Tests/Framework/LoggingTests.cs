/*
 * Checks which messages the Debug and Log facades let through, what the file logger writes and
 * whether lines from several threads stay whole. Messages of the facades are read back through
 * Logged and ExpectError, those of the file logger from its file.
 */
using glib;

namespace Client.Tests;

public sealed class LoggingTests : ClientTest
{
    [Fact]
    public void Each_facade_obeys_its_switch_but_named_errors_always_pass()
    {
        // The null adds nothing to the line, which reads a1.
        Debug.Log("a", null, 1);
        Debug.enabled = false;
        // Debug drops even errors when it is off, whereas Log, still off here, drops the warning
        // but passes the error.
        Debug.LogError("silenced");
        Log.Warning("silenced");
        Log.Error("passes");
        Log.enabled = true;
        Log.Fatal("grave");

        ExpectError("[Error]passes");
        ExpectError("[Fatal]grave");
        Assert.Equal(["a1"], Logged.Select(entry => entry.Text));
    }

    [Fact]
    public void A_file_logger_writes_every_form_once_it_is_enabled()
    {
        string path = Path.Combine(TempFolder, "log");
        // The logger starts disabled, so "dropped" is missing from the file. The file is read
        // after the logger has been disposed, when its content is complete.
        using (ILogger logger = LogSystem.Instance.GetLogger("File", path)!)
        {
            logger.Error("dropped");
            logger.SetEnable(true);
            logger.Warning("a", 2);
            logger.Message(1, 2, 3, 4, 5);
            logger.DebugFormat("<{0}>", 7);
            logger.Exception(new IOException("why"), "what");
        }

        Assert.Equal("[Warning]a2Message12345Debug<7>[Exception]what\n Exception:why\n", File.ReadAllText(path));
    }

    [Fact]
    public void Lines_of_several_threads_do_not_mix()
    {
        Parallel.For(0, 2000, i => Debug.Log(i, "=", i));

        // Threads finish in no fixed order, so both sides are sorted. A mixed line such as 1=2
        // would still show.
        Assert.Equal(Enumerable.Range(0, 2000).Select(i => $"{i}={i}").Order(), Logged.Select(entry => entry.Text).Order());
    }
}
