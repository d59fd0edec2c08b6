using System.Text;

/// <summary>Decodes UTF-8 as it stands: a byte-order mark stays in the text.</summary>
public static class I18NTextUtil
{
    public static string ConvertBytesToString(byte[] rawBytes) => Encoding.UTF8.GetString(rawBytes);

    public static string ConvertBytesToStringInCount(byte[] rawBytes, int index, int count) =>
        Encoding.UTF8.GetString(rawBytes, index, count);
}
