using System.Text;
using Engine;
using Engine.Platform;

/// <summary>The cipher's three entry points, and the key of each file, made from its name. Keys are never kept or logged.</summary>
[EditorOnlyClass]
public static class QenCLoaderHelper
{
    /// <summary>Plain length to enciphered length.</summary>
    internal static readonly Func<int, int> uvz_wqit_count = QenCLoader.ix_res_lct;

    /// <summary>Enciphers (input, length, key, output, length); 0 is success.</summary>
    internal static readonly Func<nint, int, nint, nint, int, int> uvz_wqit_move = QenCLoader.il_rst_move;

    /// <summary>Deciphers (input, length, key, output, capacity), also in place; answers the plain length or a negative number.</summary>
    internal static readonly Func<nint, int, nint, nint, int, int> uvz_wqit_rst = QenCLoader.il_rst_rst;

    private static readonly byte[] _initRoller = ReadBaseKey();
    private static byte[]? _rollerSalt;
    private static bool _initRollerSaltSet;

    static QenCLoaderHelper() => GameLoop.Resetting += ResetRollerSaltSetState;

    /// <summary>The key of the file with that name, which is given without its folder.</summary>
    public static byte[] GetCLoaderOrder(string fileName) => GetCLoaderOrder(fileName, 0, fileName.Length);

    public static byte[] GetCLoaderOrder(string fileName, int index, int length)
    {
        if (!_initRollerSaltSet)
        {
            _rollerSalt = ReadSalt();
            _initRollerSaltSet = true;
        }

        if (index < 0 || length > fileName.Length - index)
            throw new ArgumentException("GetCLoaderOrder param invalid");

        byte[] key = [.. _initRoller];
        if (_rollerSalt is { Length: > 0 } salt)
        {
            for (int i = 0; i < Math.Max(key.Length, salt.Length); i++)
                key[i % key.Length] ^= salt[i % salt.Length];
        }

        for (int i = 0; i < length; i++)
            key[i % key.Length] ^= (byte)fileName[index + i];
        return key;
    }

    /// <summary>Makes the next key request read the salt again.</summary>
    public static void ResetRollerSaltSetState() => _initRollerSaltSet = false;

    private static byte[] ReadBaseKey() => Convert.FromHexString(KeySettings.Current.AssetKey) is { Length: AssetCipher.KeyLength } key
        ? key
        : throw new FormatException("The setting keys.assetKey must hold 32 hexadecimal digits.");

    private static byte[]? ReadSalt()
    {
        GameSettings settings = GameSettings.Instance;
        string salt = string.IsNullOrEmpty(settings.EncSaltString) ? App.Identifier : settings.EncSaltString;
        return settings.EncSaltByApp ? Encoding.UTF8.GetBytes(salt) : null;
    }
}
