/*
 * Exercises the keyed data store, its single items and containers, the event that carries
 * notifications, and the parameter record. Listeners mostly add what they receive to _heard, so
 * one list states both the number and the order of the notifications. These arrive within the call
 * that causes them, which is why no test here steps a frame. Store is looked up through G.S at
 * each use.
 */
using glib;

namespace Client.Tests;

public sealed class DataStoreTests : ClientTest
{
    private readonly List<object?> _heard = [];

    private static GDataSystem Store => G.S.DataSystem;

    [Fact]
    public void Listeners_hear_every_other_object_until_the_store_is_emptied()
    {
        Store.AddDataChangeListener("a.b", _heard.Add);
        // Values are compared by reference. Each 5 is boxed into an object of its own and is
        // therefore heard twice, while the literal "same" is one object and is heard once. "quiet"
        // is overwritten before InvokeActive, so that only "told" gets through.
        Store.Set("a.b", 5);
        Store.Set("a.b", 5);
        Store.Set("a.b", "same");
        Store.Set("a.b", "same");
        Store.SetDontInvoke("a.b", "quiet");
        Store.SetDontInvoke("a.b", "told");
        Store.InvokeActive("a.b");
        Store.Dispose();
        Store.Set("a.b", "late");

        Assert.Equal([5, 5, "same", "told"], _heard);
    }

    [Fact]
    public void A_new_listener_takes_the_first_empty_place()
    {
        var item = new DataSystemDataItem();
        Action<object?>[] listeners = [.. Enumerable.Range(0, 4).Select(i => (Action<object?>)(_ => _heard.Add(i)))];
        // Listeners 0, 1 and 2 are added, then 0 and 1 removed, which empties the first two
        // places. Adding 2 again changes nothing, 3 takes the first place and 0 the second: 3, 0,
        // 2.
        Array.ForEach(listeners[..3], item.AddListener);
        Array.ForEach(listeners[..2], item.RemoveListener);
        Array.ForEach([listeners[2], listeners[3], listeners[0]], item.AddListener);

        item.Invoke();

        Assert.Equal([3, 0, 2], _heard);
    }

    [Fact]
    public void A_notification_stops_when_its_listeners_have_gone_back_to_the_pool()
    {
        DataSystemDataItem item = new(), other = new();
        item.AddListener(_ =>
        {
            // The lists of listeners are pooled, so other may receive the one just given up. Its
            // second listener then sits where the running notification would look next, and would
            // wrongly hear the 1.
            item.RemoveAllListener();
            other.AddListener(_ => { });
            other.AddListener(_heard.Add);
        });
        item.AddListener(_heard.Add);

        item.Set(1);

        Assert.Empty(_heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_listener_that_corrects_a_value_leaves_the_later_ones_with_the_corrected(bool isTold)
    {
        Action<string?, object?> correct = isTold ? Store.Set : Store.SetDontInvoke;
        // With Set, the correction notifies this listener again, now with 100. It passes the same
        // boxed object back, which the store takes for no change, and so the recursion ends.
        Store.AddDataChangeListener("energy", value => correct("energy", value is > 100 ? 100 : value));
        Store.AddDataChangeListener("energy", _heard.Add);

        Store.Set("energy", 120);

        // Only the last value counts, because the listener may hear 100 more than once. The outer
        // notification must not finish by delivering its old 120.
        Assert.Equal(100, _heard[^1]);
    }

    [Fact]
    public void A_notification_inside_another_keeps_its_data_to_itself()
    {
        var raised = new DataSystemEngineEvent<string>();
        raised.AddListener(word =>
        {
            // The inner call reaches the second listener before the outer one does. The outer call
            // must still deliver "outer" afterwards, so the argument cannot be kept in a field
            // that the inner call overwrites.
            if (word == "outer")
                raised.Invoke("inner");
        });
        raised.AddListener(_heard.Add);

        raised.Invoke("outer");

        Assert.Equal(["inner", "outer"], _heard);
    }

    [Fact]
    public void A_script_can_replace_every_notification_at_once()
    {
        // The slot belongs to the closed generic class, not to one store or key, so a replacement
        // left in place would silence other object events too; hence the finally.
        const string Class = "glib.DataSystemEngineEvent`1[System.Object]";
        Store.AddDataChangeListener("energy", _heard.Add);
        Assert.True(Hotfixer.FixMethod(Class, "Invoke", ((Delegate)TellNobody).Method));
        try
        {
            Store.Set("energy", 120);
        }
        finally
        {
            Hotfixer.FixMethod(Class, "Invoke", null);
        }
        Assert.Empty(_heard);

        // The replacement receives its arguments as one list, with the value at index 1.
        static void TellNobody(List<object?> arguments) => Assert.Equal(120, arguments[1]);
    }

    [Fact]
    public void Typed_reads_convert_nothing()
    {
        Store.Set("gold", 5u);

        // A key that was never set reads as the default of the type, but a uint read as int
        // throws.
        Assert.Equal((5u, 0), (Store.Get<uint>("gold"), Store.Get<int>("untouched")));
        Assert.Throws<InvalidCastException>(() => Store.Get<int>("gold"));
    }

    [Fact]
    public void Containers_notify_of_real_changes_and_refuse_unfit_keys()
    {
        var set = Store.MakeHashSetData("set")!;
        var element = new DataSystemDataItem();
        set.AddListener(_heard.Add);
        set.Add(element);
        set.Add(element);
        set.RemoveAll();
        set.RemoveAll();
        // Two calls changed something: the first Add and the first RemoveAll. Adding a present
        // element and emptying an empty set are silent.
        Assert.Equal(2, _heard.Count);
        Assert.Same(set, Store.MakeHashSetData("set"));

        Assert.Null(Store.MakeListData("set"));
        ExpectError("data key already exist ,but of different type:set");
        Assert.Null(Store.MakeListData("a:b"));
        ExpectError("invalid data key :a:b");
    }

    [Fact]
    public void Worker_threads_are_turned_away()
    {
        Exception? refusal = null;
        // The exception is caught inside the thread, where it would otherwise end the process, and
        // is read only after Join.
        var worker = new Thread(() => refusal = Record.Exception(() => Store.Set("a", 1)));
        worker.Start();
        worker.Join();

        Assert.IsType<InvalidOperationException>(refusal);
    }

    [Fact]
    public void The_parameter_record_copies_and_cleans_all_but_its_named_exceptions()
    {
        ParamDataBusFull source = new(), copy = new();
        // The fields are found by reflection, so a field added to the record is covered without a
        // change here. Each gets a value other than its default, or a lost copy could not be seen.
        var slots = typeof(ParamDataBusFull).GetFields();
        foreach (var slot in slots)
            slot.SetValue(source, slot.FieldType == typeof(byte[]) ? new byte[1] : Convert.ChangeType(1, slot.FieldType));

        copy.CopyParam(source);
        // Arrays are compared by reference, so a byte array that was cloned instead of shared
        // would be listed too.
        Assert.Equal(["byte0"], slots.Where(slot => !Equals(slot.GetValue(source), slot.GetValue(copy))).Select(slot => slot.Name));

        copy.Clean();
        // A field that still equals the source was not cleaned, which holds for these four. byte0
        // does not appear, as it differed before.
        Assert.Equal(
            ["uInt0", "uInt1", "uInt2", "uInt3"],
            slots.Where(slot => Equals(slot.GetValue(source), slot.GetValue(copy))).Select(slot => slot.Name));
    }
}
