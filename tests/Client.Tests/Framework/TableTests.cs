/*
 * Exercises the configuration tables of the client from file to query. A test encodes rows, ships
 * them as files, has the data system load them while frames are stepped, and then compares the
 * answers with the rows it wrote. ShipTable covers the writing, and Load adds the loading and the
 * waiting, so tests that look at loading itself ship first and call LoadConf on their own. A
 * scheme file has to be loaded before the table whose index it decides. Rows carry ids from 1,
 * because the Id helper answers 0 for a missing row.
 */
using System.Collections;
using System.Diagnostics;
using System.Text;
using Engine.Routines;
using glib;
using Pbdef;
using Protocol;
using Velquin.ContentPacker.Shipping;

namespace Client.Tests;

public sealed class TableTests : ClientTest
{
    /// <summary>
    /// Serves both as the key of the table in the data system and as the name of its file under
    /// PBDatas.
    /// </summary>
    private const string Constants = nameof(CONST_CONF);

    private static GConfDataSystem Tables => G.ConfDataSystem;

    /// <summary>
    /// Both runs must give the same tables, since only the bytes on disk differ between them.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_table_class_loads_and_is_indexed(bool enciphered)
    {
        Dictionary<string, IMessage> shipped = [];
        // An array class names its table by what stands before the suffix: CONST_CONF_ARR belongs
        // to CONST_CONF.
        foreach (MessageType type in MessageType.All.Where(type => type.Type.Name.EndsWith("_ARR", StringComparison.Ordinal)))
        {
            string name = type.Type.Name[..^"_ARR".Length];
            // The message is kept in the same expression that encodes it, so that the loaded table
            // can be compared with it byte for byte.
            ShipFile($"PBDatas/{name}.pbdata", (shipped[name] = TwoRowsOf(type)).ToByteArray(), enciphered);
            Tables.LoadConf(name, null);
        }
        StepUntil(() => shipped.Keys.All(Tables.HasConf));

        // Guards the check below, which would pass on an empty dictionary if no class were found.
        Assert.True(shipped.Count > 300);
        Assert.All(shipped, table =>
        {
            Assert.Equal(table.Value.ToByteArray(), Tables.GetConfDataFull(table.Key)!.ToByteArray());
            // The row at position 1 was filled with the value 2, so its Id, where the class has
            // one, is 2.
            object second = Tables.GetConfList(table.Key)![1]!;
            bool hasId = second.GetType().GetField("Id") != null;
            // A table whose rows have no Id gets no such index, and the lookup must then answer
            // null instead of raising an error.
            Assert.Same(hasId ? second : null, Tables.GetConfItemFromUintDic(table.Key, 2));
        });
    }

    /// <summary>
    /// Traces one scheme through the index. The line with a leading hash and the one without a
    /// colon are passed over, and of the two entries for CONST_CONF the first counts: if the last
    /// one did, there would be a uint dictionary by Id.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_scheme_file_decides_the_index(bool enciphered)
    {
        const string Lines = "#CONST_CONF:Id;M;\nno entry\nCONST_CONF:Uint1;M/S/StrId;rest:more\nCONST_CONF:Id;M;\n";
        // Plain text needs the #PDATA line in front to be read as such; without it the bytes are
        // taken for enciphered ones, which the damaged scheme below relies on.
        ShipFile(GConfDataSystem.SCHEME_REL_PATH, Encoding.UTF8.GetBytes(enciphered ? Lines : "#PDATA\n" + Lines), enciphered);
        RoutineHandle scheme = Tables.LoadSchemeConf()!;
        StepUntil(() => scheme.IsDone);

        Load(new CONST_CONF { Id = 1, StrId = "a", Uint1 = 7 }, new CONST_CONF { Id = 2, StrId = "a", Uint1 = 7 });

        Assert.Null(Tables.GetConfUintDic(Constants));
        // Both rows share both keys. The string dictionary keeps the last of them, row 2, while
        // the list lookup answers with the first, row 1.
        Assert.Equal((2u, 1u), (Id(Tables.GetConfItemFromStringDic(Constants, "a")), Id(Tables.GetConfItemFromList(Constants, 7))));
    }

    [Fact]
    public void A_damaged_scheme_is_reported_and_leaves_the_defaults()
    {
        Ship(GConfDataSystem.SCHEME_REL_PATH, "CONST_CONF:Uint1;;");
        Tables.LoadSchemeConf();
        // The scheme counts as settled even when it failed; otherwise whatever waits for it would
        // wait for good.
        StepUntil(Tables.IsConfSchemeGot);
        ExpectError("cannot be deciphered");

        Load(new CONST_CONF { Id = 1 });
        Assert.NotNull(Tables.GetConfItemFromUintDic(Constants, 1));
    }

    /// <summary>
    /// A null for enciphered means that no file is shipped at all; false and true ship a plain or
    /// an enciphered file that lacks its end.
    /// </summary>
    [Theory]
    [InlineData("NO_SUCH_CONF", null, "no table class for NO_SUCH_CONF")]
    [InlineData(Constants, null, "retrive url failed:StreamingAssets://PBDatas/CONST_CONF.pbdata")]
    [InlineData(Constants, false, "CONST_CONF is damaged")]
    [InlineData(Constants, true, "CONST_CONF is damaged")]
    public void A_table_that_cannot_be_had_is_one_error_line_and_ends_the_wait(string name, bool? enciphered, string error)
    {
        using var slow = new SlowFiles();
        string path = $"PBDatas/{name}.pbdata";
        byte[] whole = new CONST_CONF_ARR { Arr = { new CONST_CONF { StrId = "cut short" } } }.ToByteArray();
        // The cut comes after enciphering, so both kinds of file are two bytes short on disk.
        if (enciphered != null)
            Ship(path, (enciphered.Value ? Cipher.Encipher(whole, path) : whole)[..^2]);
        List<IMessage?> answers = [];

        RoutineHandle wait = RoutineProxy.Start(Tables.LoadConfAsync(name, answers.Add))!;
        StepUntil(() => wait.IsDone);

        // Exactly one answer, and that a null: the callback must run on failure too, but not
        // twice.
        Assert.Equal([null], answers);
        Assert.False(Tables.HasConf(name));
        ExpectError(error);
    }

    [Fact]
    public void One_read_answers_everybody_despite_a_logout_and_a_failing_callback()
    {
        using var slow = new SlowFiles();
        ShipTable(new CONST_CONF { Id = 1 });
        List<IMessage?> answers = [];
        // The failing callback is registered first, so the second one gets its answer only if the
        // error is caught for each callback separately.
        Tables.LoadConf(Constants, _ => throw new IOException("callback"));
        Tables.LoadConf(Constants, answers.Add);
        // Stops the running routines while the read is still under way; the read must outlive
        // them.
        RoutineProxy.StopAll();
        StepUntil(() => answers.Count > 0);
        ExpectError("callback");

        // The table is loaded by now, so the answer has to come inside this call: no frame is
        // stepped before answers[1] is read.
        Tables.LoadConf(Constants, answers.Add);

        Assert.IsType<CONST_CONF_ARR>(answers[0]);
        Assert.Same(answers[0], answers[1]);
    }

    [Fact]
    public void A_script_may_bring_a_table_class_of_its_own()
    {
        // The test assembly itself plays the script module, since it contains SCRIPTED_CONF_ARR.
        byte[] module = File.ReadAllBytes(typeof(SCRIPTED_CONF_ARR).Assembly.Location);
        G.HvmManager.IlDomain!.LoadAssembly(module, module.Length);
        // The row is written as a CONST_CONF and read as a SCRIPTED_CONF, which works as long as
        // Id has the same field number and wire type in both.
        Ship("PBDatas/SCRIPTED_CONF.pbdata", new CONST_CONF_ARR { Arr = { new CONST_CONF { Id = 4 } } }.ToByteArray());

        Tables.LoadConf("SCRIPTED_CONF", null);

        Assert.Equal(4u, Id(Tables.GetConfItemFromUintDic("SCRIPTED_CONF", 4)));
    }

    /// <summary>
    /// Tells two kinds of failure apart: an empty list means that nothing matched or that the table
    /// is not loaded, while null means that the question itself cannot be answered.
    /// </summary>
    [Fact]
    public void Conditions_match_by_type_and_value()
    {
        Assert.Empty(Tables.CollectConfItem_MultiCond(Constants, "Uint1", 5u)!);
        Load<CONST_CONF>(new() { Id = 1, Uint1 = 5 }, new() { Id = 2, Uint1 = 5, StrId = "b" }, new() { Id = 3, StrId = "b" });

        Assert.Equal([1u, 2u], Tables.CollectConfItem(Constants, "Uint1", 5u)!.Select(Id));
        // The field is a uint and 5 is an int. Boxed numbers of different types are not equal, so
        // callers must pass the exact type of the field.
        Assert.Empty(Tables.CollectConfItem(Constants, "Uint1", 5)!);
        Assert.Equal(2u, Id(Tables.GetConfItemFromList_MultiCond(Constants, "Uint1", 5u, "StrId", "b")));
        Assert.Equal(3, Tables.CollectConfItem_MultiCond(Constants)!.Count);
        // Conditions come in pairs of field and value; a field left without its value makes the
        // whole query void.
        Assert.Null(Tables.CollectConfItem_MultiCond(Constants, "Uint1", 5u, "StrId"));
        // Field names are case-sensitive, so uint1 is an unknown field.
        Assert.Null(Tables.CollectConfItem(Constants, "uint1", 5u));
    }

    [Fact]
    public void The_largest_value_is_that_of_the_first_row_to_reach_it()
    {
        (uint Value, uint Group)[] rows = [(0, 1), (5, 1), (5, 1), (9, 2), (0, 3)];
        Load([.. rows.Select((row, i) => new CONST_CONF { Id = (uint)i + 1, Uint1 = row.Value, Uint2 = row.Group })]);

        Assert.Equal((9u, 0u), (Tables.CollectMaxValue_Uint(Constants, "Uint1"), Tables.CollectMaxValue_Uint(Constants, "Missing")));
        // Rows 2 and 3 both hold 5 in group 1, and the earlier one wins.
        Assert.Equal(2u, Id(Tables.CollectMaxValueConf_UintOn(Constants, "Uint1", "Uint2", 1)));
        // The one row of group 3 holds 0, which does not exceed the starting maximum, so there is
        // no row to answer with.
        Assert.Null(Tables.CollectMaxValueConf_UintOn(Constants, "Uint1", "Uint2", 3));
    }

    /// <summary>
    /// A row equal to the reference already counts as beyond: 20 finds row 2. The previous row is
    /// the one just before it, but never before row 1, as 5 shows; when nothing is beyond, as with
    /// 31, it is the last row.
    /// </summary>
    [Theory]
    [InlineData(5u, 1u, 1u)]
    [InlineData(15u, 2u, 1u)]
    [InlineData(20u, 2u, 1u)]
    [InlineData(21u, 4u, 3u)]
    [InlineData(31u, 0u, 4u)]
    public void Thresholds_find_the_first_row_beyond_and_the_one_before(uint reference, uint first, uint previous)
    {
        uint[] values = [10, 20, 20, 30];
        Load([.. values.Select((value, i) => new CONST_CONF { Id = (uint)i + 1, Uint1 = value })]);
        Load([.. values.Select((value, i) => new FIX_SOULS_CONF { Id = (uint)i + 1, Uid = value })]);

        Assert.Equal(first, Id(Tables.FindFirstBeyondItem_Uint(Constants, "Uint1", reference)));
        Assert.Equal(first, Id(Tables.FindFirstBeyondItem_Ulong(nameof(FIX_SOULS_CONF), "Uid", reference)));
        Assert.Equal(previous, Id(Tables.FindPreviousBeyondItem_Ulong(nameof(FIX_SOULS_CONF), "Uid", reference)));
    }

    [Fact]
    public void A_large_table_loads_within_a_few_frames_and_lookups_by_key_allocate_nothing()
    {
        ShipTable([.. Enumerable.Range(1, 3000).Select(id => (HERONEW_CONF)Filled(MessageType.Of(typeof(HERONEW_CONF)), (uint)id))]);
        GConfDataSystem tables = Tables;

        // The best of several tries, since the machine may be busy and the first try compiles code.
        double milliseconds = Enumerable.Range(0, 10).Min(_ =>
        {
            // A new system for each try, since one that holds the table would answer without
            // loading. The last one stays in the variable and serves the lookups below.
            long began = Stopwatch.GetTimestamp();
            (tables = new GConfDataSystem()).LoadConf(nameof(HERONEW_CONF), null);
            StepUntil(() => tables.HasConf(nameof(HERONEW_CONF)), mostFrames: 3);
            return Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        });
        TestContext.Current.TestOutputHelper!.WriteLine($"3,000 heroes: {milliseconds:F1} ms");
        Assert.InRange(milliseconds, 0, 100);

        // The first round runs outside the measurement, so that whatever is set up or compiled on
        // first use is not counted.
        int found = CountFound();
        long before = GC.GetAllocatedBytesForCurrentThread();
        found += CountFound();
        // Two rounds of 3,000 ids with two lookups each make 12,000 hits. The allocation is read
        // before the tuples are compared, so the assertion does not count itself.
        Assert.Equal((0, 4 * 3000), (GC.GetAllocatedBytesForCurrentThread() - before, found));

        int CountFound()
        {
            int count = 0;
            for (uint id = 1; id <= 3000; id++)
            {
                count += tables.GetConfItemFromUintDic(nameof(HERONEW_CONF), id) == null ? 0 : 1;
                count += tables.GetConfItemFromList(nameof(HERONEW_CONF), id % 10 + 1) == null ? 0 : 1;
            }
            return count;
        }
    }

    [Fact]
    public void The_managers_answer_with_defaults_first_and_from_their_tables_then()
    {
        using var slow = new SlowFiles();
        ShipTable(new CONST_CONF { Id = 1, StrId = "MAIN_INTERFACE_DAMAGE_MAX", Uint1 = 15_000 });
        ShipTable(new ITEM_CONF { Id = 1, Type = 4 }, new ITEM_CONF { Id = 2, Type = 5 });
        ShipTable(new ITEM_TYPE_CONF { Id = 4, Category = 3 });
        ShipTable<EQUIP_CONF>();
        ShipTable(new LEVEL_CONF { Id = 1, BattleMap = "forest" });
        ShipTable(new TRIBE_CONF { Id = 1, Restraint = 2 });
        ShipTable(new HERONEW_CONF { Id = 1, Icon = "a", ModelRes = { 1, 2, 3 } }, new HERONEW_CONF { Id = 2, Icon = "b" });

        // Asking is what makes the managers load their tables, since the test never calls
        // LoadConf; the first answers therefore have to be defaults.
        Assert.Equal((0, ITEM_CATEGORY.None, "", false, "hero_boyu_0"), Answers());
        Step(3);
        // 15,000 becomes 1.5, so the constant is stored in ten-thousandths. Item 1 reaches its
        // category in two hops, from type 4 to category 3.
        Assert.Equal((1.5f, ITEM_CATEGORY.Debris, "forest", true, "a_0"), Answers());

        // Hero 1 has three models: 5 stars give a_0, 6 and 9 give a_1, and 10 gives a_2.
        Assert.Equal(["a_1", "a_1", "a_2"], new uint[] { 6, 9, 10 }.Select(stars => HeroConfigManager.Instance.GetIconRes(1, stars)));
        // Hero 2 has no models and stays at 0 whatever its stars; item 2 has a type without a row
        // and so no category.
        Assert.Equal(("b_0", ITEM_CATEGORY.None), (HeroConfigManager.Instance.GetIconRes(2, 10), ItemConfigManager.Instance.ItemType(2)));

        static (float, ITEM_CATEGORY, string, bool, string) Answers() => (
            ConstConfigManager.Instance.MAIN_INTERFACE_DAMAGE_MAX, ItemConfigManager.Instance.ItemType(1),
            LevelConfigManager.Instance.GetLevelBgByCampaignId(1), HeroConfigManager.Instance.IsTribeKill(1, 2),
            HeroConfigManager.Instance.GetIconRes(1, 5));
    }

    /// <summary>
    /// Maps a missing row to 0, so that expectations can be plain numbers. A row class without an
    /// Id field raises an error here.
    /// </summary>
    private static uint Id(IMessage? row) => (uint?)row?.GetType().GetField("Id")!.GetValue(row) ?? 0;

    private static IList RowsOf(IMessage table) => (IList)MessageType.Of(table.GetType()).FindMember("Arr")!.GetValue(table)!;

    private static IMessage TwoRowsOf(MessageType arrayType)
    {
        IMessage table = arrayType.Create();
        // The row type is read from the generic argument of the list, which works while the list
        // is still empty.
        var rowType = MessageType.Of(RowsOf(table).GetType().GenericTypeArguments[0]);
        RowsOf(table).Add(Filled(rowType, 1));
        RowsOf(table).Add(Filled(rowType, 2));
        return table;
    }

    /// <summary>
    /// Gives the value to the numbers, bools and strings of a row; lists, enums and nested messages
    /// keep their defaults. The value has to fit the narrowest field, because ChangeType raises an
    /// error on overflow.
    /// </summary>
    private static IMessage Filled(MessageType type, uint value)
    {
        IMessage row = type.Create();
        foreach (MessageMember field in type.Members.Where(member => member.Type.IsPrimitive || member.Type == typeof(string)))
            field.SetValue(row, Convert.ChangeType(value, field.Type));
        return row;
    }

    private static void ShipFile(string path, byte[] bytes, bool enciphered) =>
        Ship(path, enciphered ? Cipher.Encipher(bytes, path) : bytes);

    private static void ShipTable<TRow>(params TRow[] rows)
    {
        // The array class is found by naming convention; a row type without one fails here.
        IMessage table = MessageType.Find(typeof(TRow).FullName + "_ARR")!.Create();
        Array.ForEach(rows, row => RowsOf(table).Add(row));
        Ship($"PBDatas/{typeof(TRow).Name}.pbdata", table.ToByteArray());
    }

    private static void Load<TRow>(params TRow[] rows)
    {
        ShipTable(rows);
        Tables.LoadConf(typeof(TRow).Name, null);
        StepUntil(() => Tables.HasConf(typeof(TRow).Name));
    }
}
