using System.Collections;
using System.Reflection;
using glib;
using Samples;

namespace Hotfix.Tests;

/// <summary>Replacements at work, in every form, through the installer that scripts use.</summary>
public sealed class ReplacementTests : IDisposable
{
    private const string PlainClass = "Samples.Plain";

    private readonly List<(string Class, string Slot)> _filled = [];
    private readonly List<string> _errors = [];

    public ReplacementTests() => HotfixLog.Error = HotfixLog.LookupError = _errors.Add;

    public void Dispose() => _filled.ForEach(slot => Hotfixer.FixRaw(slot.Class, slot.Slot, null));

    [Fact]
    public async Task Every_kind_of_operation_answers_with_its_replacement()
    {
        Replace(PlainClass, "Add", nameof(Script.Multiply));
        Replace(PlainClass, "get_Name", nameof(Script.Name));
        Replace(PlainClass, "op_Addition", nameof(Script.Second));
        Replace(PlainClass, "Routine", nameof(Script.Routine));
        Replace(PlainClass, "Later", nameof(Script.Later));
        Replace(PlainClass, "Day", nameof(Script.Third));
        Replace(PlainClass, "Wide", nameof(Script.Last));
        Plain plain = new(), other = new();

        Assert.Equal(12, plain.Add(3, 4));
        Assert.Equal("script", plain.Name);
        Assert.Same(other, plain + other);
        Assert.False(plain.Routine().MoveNext());
        Assert.Equal(2, await plain.Later());
        Assert.Equal(DayOfWeek.Wednesday, plain.Day());
        Assert.Equal(21, Plain.Wide(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21));
    }

    [Fact]
    public void Ref_and_out_values_reach_the_caller_but_in_values_do_not()
    {
        Replace(PlainClass, "Parse", nameof(Script.Parse));
        (int count, Spot origin, Spot end) = (4, new Spot(1), new Spot(7));

        Assert.True(Plain.Parse(ref count, out string? text, in origin, out end));
        Assert.Equal((5, "script", 1, 0), (count, text, origin.X, end.X));
    }

    [Fact]
    public void A_constructor_runs_whole_before_its_replacement()
    {
        Replace("Samples.Built", "ctor_1", nameof(Script.AfterBuilt));
        Replace("Samples.Built", "ctor_2", nameof(Script.AfterMeasured));

        Assert.Equal(["chained", "body", "script"], new Built(early: false).Steps);
        Assert.Equal(["chained", "script"], new Built(early: true).Steps);
        _ = new Built("four", out int length);
        Assert.Equal(40, length);
    }

    [Fact]
    public void Sessions_serve_generic_and_private_signatures()
    {
        Replace("Samples.Box`1[System.String]", "Echo", nameof(Script.Shout));
        Replace("Samples.Sessions", "Query", nameof(Script.Query));
        Replace("Samples.Sessions", "Count", nameof(Script.CountArguments));
        Replace("Samples.Sessions", "Reveal", nameof(Script.CountArguments));

        Assert.Equal("A", new Box<string>().Echo("a"));
        Assert.Equal("a", new Box<object>().Echo("a"));
        Assert.True(new Sessions().Query(out int length, "key"));
        Assert.Equal(3, length);
        Assert.Equal(1, Sessions.Count(5, 6, 7));
        Assert.Equal(1, Sessions.UseSecret());
    }

    [Fact]
    public void Nested_parallel_and_failed_sessions_keep_their_own_arguments()
    {
        Replace("Samples.Sessions", "Query", nameof(Script.QueryAfterFailures));

        Parallel.For(1, 300, n =>
        {
            new Sessions().Query(out int length, new string('x', n));
            Assert.Equal(n, length);
        });
    }

    [Fact]
    public void A_loop_or_handler_at_the_top_of_a_body_leaves_the_slot_out()
    {
        var plain = new Plain();
        plain.Changed += () => Replace(PlainClass, "CountDown", nameof(Script.Nothing));
        Assert.Equal(0, plain.CountDown());

        Replace(PlainClass, "Guarded", nameof(Script.Throw));
        Assert.Throws<FormatException>(() => Plain.Guarded("1"));
    }

    [Fact]
    public void A_missing_result_raises_and_the_array_still_goes_back()
    {
        ObjectArrayPools.SetCurrent(new ObjectArrayPools.QueuePool());
        object?[] spare = ObjectArrayPools.New(1);
        ObjectArrayPools.Delete(spare);
        Replace(PlainClass, "CountDown", nameof(Script.Nothing));

        Assert.Throws<NullReferenceException>(() => new Plain().CountDown());
        Assert.Same(spare, ObjectArrayPools.New(1));
        Assert.Null(spare[0]);
    }

    [Theory]
    [InlineData(typeof(ObjectArrayPools.QueuePool))]
    [InlineData(typeof(ObjectArrayPools.ListPool))]
    public void Pools_lend_each_array_once_oldest_first(Type kind)
    {
        var pool = (ObjectArrayPools.IPool)Activator.CreateInstance(kind)!;
        object?[][] spares = [new object?[2], new object?[3], new object?[2]];
        Array.ForEach(spares, pool.Delete);

        Assert.Same(spares[0], pool.New(2));
        Assert.Same(spares[2], pool.New(2));
        Assert.DoesNotContain(pool.New(2), spares, ReferenceEqualityComparer.Instance);
    }

    [Fact]
    public void The_pool_itself_can_be_replaced()
    {
        Replace("glib.ObjectArrayPools", "New", nameof(Script.NewArray));
        Replace(PlainClass, "Add", nameof(Script.Multiply));

        Assert.Equal(12, new Plain().Add(3, 4));
    }

    [Fact]
    public void The_original_body_can_be_called_and_the_replacement_stays()
    {
        Replace(PlainClass, "Add", nameof(Script.OneMoreThanOriginal));
        Replace(PlainClass, "Fail", nameof(Script.Pass));

        Assert.Equal([8, 8], [new Heir().Add(3, 4), new Heir().Add(3, 4)]);
        Assert.Throws<InvalidOperationException>(() => Hotfixer.CallOriginMethod(PlainClass, "Fail", null, null));
        Plain.Fail();
    }

    [Fact]
    public void The_original_of_a_virtual_method_is_that_method_and_no_override()
    {
        Replace(PlainClass, "Tell", nameof(Script.TellMore));

        Assert.Equal("heir (plain, 3, script)", new Heir().Tell(out int length));
        Assert.Equal(5, length);
    }

    [Fact]
    public async Task A_replacement_that_calls_the_original_on_two_threads_at_once_stays_in_force_on_both()
    {
        Replace(PlainClass, "Meet", nameof(Script.MeetAsScript));
        using var bothAreInside = new Barrier(2);

        for (int round = 0; round < 2; round++)
        {
            Task<string>[] calls = [.. Enumerable.Range(0, 2).Select(_ => Task.Run(() => Plain.Meet(bothAreInside)))];
            Assert.Equal(["script plain", "script plain"], await Task.WhenAll(calls));
        }
    }

    [Fact]
    public void A_replacement_that_is_removed_while_its_original_runs_stays_removed()
    {
        Replace(PlainClass, "CountDown", nameof(Script.CountDownByOriginal));
        var plain = new Plain();
        plain.Changed += () => Hotfixer.FixMethod(PlainClass, "CountDown", null);

        Assert.Equal(100, plain.CountDown());
        Assert.Equal(-1, plain.CountDown());
    }

    [Fact]
    public void No_method_removes_the_replacement()
    {
        Replace(PlainClass, "Add", nameof(Script.Multiply));

        Assert.False(Hotfixer.FixMethod(PlainClass, "Add", null));
        Assert.Equal(7, new Plain().Add(3, 4));
        Assert.Equal(["HotFix:ReplaceFunction type:HotMethod `Plain` is null!"], _errors);
    }

    [Theory]
    [InlineData("Add", nameof(Script.Throw), "Plain.Add hands over (Samples.Plain, System.Int32, System.Int32)")]
    [InlineData("Add", nameof(Script.Average), "Plain.Add answers with System.Int32")]
    [InlineData("Routine", nameof(Script.CountArguments), "Plain.Routine answers with System.Collections.IEnumerator")]
    [InlineData("Later", nameof(Script.Forget), "Plain.Later answers with System.Threading.Tasks.Task")]
    [InlineData("get_Name", nameof(Script.OfObject), "Plain.get_Name needs a static replacement")]
    public void A_replacement_of_another_form_is_told_with_both_signatures(string operation, string script, string wanted)
    {
        _filled.Add((PlainClass, $"__Hotfix_{operation}"));
        MethodInfo replacement = typeof(Script).GetMethod(script)!;

        Assert.True(Hotfixer.FixMethod(PlainClass, operation, replacement));

        string error = Assert.Single(_errors);
        Assert.Contains(wanted, error);
        Assert.Contains($"{replacement}", error);
    }

    [Theory]
    [InlineData("Samples.Nobody", "__Hotfix_Add", "HotFix:class not found: [Samples.Nobody]")]
    [InlineData("Samples.Plain[System.String]", "__Hotfix_Add", "HotFix:class not found: [Samples.Plain[System.String]]")]
    [InlineData("Samples.Slotless", "_field", "HotFix:ReplaceField type:Slotless fieldName:_field not find!")]
    [InlineData("Samples.Box`1", "__Hotfix_Echo", "HotFix:ReplaceField type:Box`1 fieldName:__Hotfix_Echo not find!")]
    public void What_is_no_slot_is_refused(string className, string slot, string error)
    {
        Assert.False(Hotfixer.FixRaw(className, slot, typeof(Script).GetMethod(nameof(Script.Pass))));
        Assert.Equal([error], _errors);
    }

    [Fact]
    public void Private_fields_can_be_read()
    {
        Assert.Equal(3, Hotfixer.GetFieldValue(PlainClass, "_count", new Plain()));
        Assert.Null(Hotfixer.GetFieldValue(PlainClass, "_missing", new Plain()));
        Assert.Equal(["Can not find fieldInfo:_missing"], _errors);
    }

    [Fact]
    public void Stack_traces_keep_their_lines()
    {
        Action[] failures = [Plain.Fail, () => _ = Plain.FailLater().Count(), () => _ = new Built(1, 2, fail: true)];
        Assert.All(failures.Select(Record.Exception), failure => Assert.Contains(failure!.Message, failure.StackTrace));
    }

    [Fact]
    public void Reading_a_slot_runs_no_static_initialiser()
    {
        new Initialised().Plain();
        Assert.False(Witness.SawInitialiser);
    }

    private void Replace(string className, string operation, string scriptMethod)
    {
        string slot = (operation.StartsWith("ctor") ? "_c__Hotfix_" : "__Hotfix_") + operation;
        _filled.Add((className, slot));
        Assert.True(Hotfixer.FixRaw(className, slot, typeof(Script).GetMethod(scriptMethod)));
        Assert.Empty(_errors);
    }

    private class Script
    {
        public static int Multiply(Plain self, int a, int b) => a * b;

        public static float Average(Plain self, int a, int b) => (a + b) / 2f;

        public static void Forget(Plain self) { }

        public string OfObject(Plain self) => "script";

        public static string Name(Plain self) => "script";

        public static Plain Second(Plain a, Plain b) => b;

        public static IEnumerator Routine(Plain self) => Array.Empty<object>().GetEnumerator();

        public static Task<int> Later(Plain self) => Task.FromResult(2);

        public static int Last(
            int a, int b, int c, int d, int e, int f, int g, int h, int i, int j, int k,
            int l, int m, int n, int o, int p, int q, int r, int s, int t, int u) => u;

        public static bool Parse(RefOutParam<int> count, RefOutParam<object> text, RefOutParam<Spot> origin, RefOutParam<Spot> end)
        {
            count.value++;
            text.value = "script";
            origin.value = new Spot(99);
            return true;
        }

        public static void AfterBuilt(Built self, bool early) => self.Steps.Add("script");

        public static void AfterMeasured(Built self, string text, RefOutParam<int> length) => length.value *= 10;

        public static string Shout(List<object> arguments) => ((string)arguments[1]).ToUpperInvariant();

        public static int CountArguments(List<object> arguments) => arguments.Count;

        public static bool Query(List<object> arguments)
        {
            arguments[1] = ((string)arguments[1]).Length;
            return true;
        }

        public static bool QueryAfterFailures(List<object> arguments)
        {
            if (arguments[1] is "throw")
                throw new FormatException();
            if (arguments[1] is "wrong type")
                return true;

            Assert.Throws<FormatException>(() => new Sessions().Query(out int _, "throw"));
            Assert.Throws<InvalidCastException>(() => new Sessions().Query(out int _, "wrong type"));
            return Query(arguments);
        }

        public static object? Nothing(Plain self) => null;

        public static int Throw(string text) => throw new FormatException();

        public static void Pass() { }

        public static int Third(Plain self) => 3;

        public static object?[] NewArray(int length) => new object?[length];

        public static string TellMore(Plain self, RefOutParam<int> length)
        {
            object?[] arguments = [null];
            object? original = Hotfixer.CallOriginMethod(PlainClass, "Tell", self, arguments);
            length.value = (int)arguments[0]!;
            return $"{original}, script";
        }

        public static string MeetAsScript(Barrier others) =>
            $"script {Hotfixer.CallOriginMethod(PlainClass, "Meet", null, [others])}";

        public static int CountDownByOriginal(Plain self) => 100 + (int)Hotfixer.CallOriginMethod(PlainClass, "CountDown", self, null)!;

        public static int OneMoreThanOriginal(Plain self, int a, int b) =>
            (int)Hotfixer.CallOriginMethod("Samples.Heir", "Add", self, [a, b])! + 1;
    }
}
