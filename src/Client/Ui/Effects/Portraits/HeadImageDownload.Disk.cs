using System.Globalization;
using System.Text;
using Engine.Platform;
using Engine.Time;

// The cache on disk: a PNG for each address, named by its MD5, and an index that tells when each was last fetched.
public sealed partial class HeadImageDownload
{
    internal const string CacheFolderName = "img_cache";

    private const string cacheDir = CacheFolderName + "/";
    private const string cacheTextName = "used_time_text/CacheTextureList";
    private const double timeToChangeImg = 1;
    private const float SecondsBetweenMerges = 60;

    private readonly List<IconIndexNode> iconIndexList = [];

    /// <summary>The times that were noted since they were last merged into the index.</summary>
    private readonly Dictionary<string, long> iconUsedtimeCached = [];
    private float timeToRefresh = float.MaxValue;

    public override void Created()
    {
        ParseUsedCountText();
        timeToRefresh = GameClock.Now + SecondsBetweenMerges;
    }

    public override void EachFrame()
    {
        if (timeToRefresh < GameClock.Now)
            RecordUsed();
    }

    private static string GetCacheFilePath() => $"{App.PersistentPath}/{cacheDir}{cacheTextName}";

    private static string GetCachedPngPath(string md5) => $"{App.PersistentPath}/{cacheDir}{md5}.bytes";

    private static byte[] ReadOrNothing(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    private bool HaveTextureInFile(string md5, string url) =>
        !IsOwnHead(url) && GetItemFromList(md5) is { } entry && File.Exists(GetCachedPngPath(md5))
        && NewDays.LocalTimeStamp - entry.usedTime <= timeToChangeImg * NewDays.SecondPerDay;

    private IconIndexNode? GetItemFromList(string md5) => iconIndexList.Find(entry => entry.MD5 == md5);

    private void iconUsedtimeRegister(string md5) => iconUsedtimeCached[md5] = NewDays.LocalTimeStamp;

    private void RecordUsed()
    {
        timeToRefresh += SecondsBetweenMerges;
        foreach (IconIndexNode entry in iconIndexList)
        {
            if (iconUsedtimeCached.Remove(entry.MD5, out long time))
                entry.usedTime = time;
        }
    }

    private void CachedTexture(string md5, byte[] png)
    {
        TextureCachedManage(md5, png);
        WriteText();
    }

    /// <summary>A full cache gives up the picture that was fetched longest ago.</summary>
    private void TextureCachedManage(string md5, byte[] png)
    {
        iconUsedtimeCached.Remove(md5);
        if (GetItemFromList(md5) is { } known)
        {
            known.usedTime = NewDays.LocalTimeStamp;
        }
        else
        {
            if (iconIndexList.Count >= maxSize)
                Forget(iconIndexList.MinBy(entry => entry.usedTime)!.MD5);
            iconIndexList.Add(new IconIndexNode(md5, NewDays.LocalTimeStamp));
        }
        FileEx.WriteAllBytes(GetCachedPngPath(md5), png);
    }

    private void Forget(string md5)
    {
        iconIndexList.RemoveAll(entry => entry.MD5 == md5);
        try
        {
            File.Delete(GetCachedPngPath(md5));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // Without its entry the file is never read again.
        }
    }

    private void WriteText() => FileEx.WriteAllText(GetCacheFilePath(), CreateUsedCountContent(), Encoding.UTF8);

    private string CreateUsedCountContent() =>
        string.Concat(iconIndexList.Select(entry => FormattableString.Invariant($"{entry.MD5}={entry.usedTime}\n")));

    /// <summary>The names become paths that are deleted, so a line that holds anything but an MD5 and a time is passed over.</summary>
    private void ParseUsedCountText()
    {
        foreach (string line in Encoding.UTF8.GetString(ReadOrNothing(GetCacheFilePath())).TrimStart('\uFEFF').Split('\n'))
        {
            if (line.Split('=') is [{ Length: 32 } md5, var time] && md5.All(char.IsAsciiHexDigitLower)
                && long.TryParse(time, NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out long usedTime))
                nodeRegister(new IconIndexNode(md5, usedTime));
        }
    }

    private void nodeRegister(IconIndexNode node)
    {
        if (iconIndexList.Count < maxSize && GetItemFromList(node.MD5) is null)
            iconIndexList.Add(node);
    }

    /// <summary>A line of the index; the time is in seconds since 1970.</summary>
    private sealed class IconIndexNode(string md5, long usedtime)
    {
        public readonly string MD5 = md5;
        public long usedTime = usedtime;
    }
}
