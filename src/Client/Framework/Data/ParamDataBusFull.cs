namespace glib;

/// <summary>
/// A bag of typed slots whose meaning sender and receiver agree on. Senders reuse their record, so a receiver copies
/// what it needs beyond the call.
/// </summary>
public sealed class ParamDataBusFull : IAutoDisposable
{
    public int Int0, Int1, Int2, Int3;
    public uint uInt0, uInt1, uInt2, uInt3;
    public bool bool0, bool1, bool2;
    public long Long0;
    public ulong ulong0, ulong1, ulong2;
    public float Float0, Float1, Float2;
    public string? String0, String1, String2;
    public object? ExtendedData0, ExtendedData1, ExtendedData2, ExtendedData3, ExtendedData4, ExtendedData5, ExtendedData6;
    public object? ExtendedData_extend_1, ExtendedData_extend_2, ExtendedData_extend_3;
    public byte[]? byte0;

    public void AutoDispose() => Clean();

    /// <summary>Resets every slot but the four <c>uInt</c> ones and <see cref="byte0"/>. Texts become empty, not null.</summary>
    public void Clean()
    {
        Int0 = Int1 = Int2 = Int3 = 0;
        bool0 = bool1 = bool2 = false;
        Long0 = 0;
        ulong0 = ulong1 = ulong2 = 0;
        Float0 = Float1 = Float2 = 0;
        String0 = String1 = String2 = "";
        ExtendedData0 = ExtendedData1 = ExtendedData2 = ExtendedData3 = ExtendedData4 = ExtendedData5 = ExtendedData6 = null;
        ExtendedData_extend_1 = ExtendedData_extend_2 = ExtendedData_extend_3 = null;
    }

    /// <summary>Takes over every slot but <see cref="byte0"/> from the given record.</summary>
    public void CopyParam(ParamDataBusFull targetParam)
    {
        Int0 = targetParam.Int0;
        Int1 = targetParam.Int1;
        Int2 = targetParam.Int2;
        Int3 = targetParam.Int3;
        uInt0 = targetParam.uInt0;
        uInt1 = targetParam.uInt1;
        uInt2 = targetParam.uInt2;
        uInt3 = targetParam.uInt3;
        bool0 = targetParam.bool0;
        bool1 = targetParam.bool1;
        bool2 = targetParam.bool2;
        Long0 = targetParam.Long0;
        ulong0 = targetParam.ulong0;
        ulong1 = targetParam.ulong1;
        ulong2 = targetParam.ulong2;
        Float0 = targetParam.Float0;
        Float1 = targetParam.Float1;
        Float2 = targetParam.Float2;
        String0 = targetParam.String0;
        String1 = targetParam.String1;
        String2 = targetParam.String2;
        ExtendedData0 = targetParam.ExtendedData0;
        ExtendedData1 = targetParam.ExtendedData1;
        ExtendedData2 = targetParam.ExtendedData2;
        ExtendedData3 = targetParam.ExtendedData3;
        ExtendedData4 = targetParam.ExtendedData4;
        ExtendedData5 = targetParam.ExtendedData5;
        ExtendedData6 = targetParam.ExtendedData6;
        ExtendedData_extend_1 = targetParam.ExtendedData_extend_1;
        ExtendedData_extend_2 = targetParam.ExtendedData_extend_2;
        ExtendedData_extend_3 = targetParam.ExtendedData_extend_3;
    }
}
