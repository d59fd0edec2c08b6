// What the updater exchanges as JSON; the field names are the member names on the wire.
public partial class UpdateVersion
{
    /// <summary>Files to download, and files done.</summary>
    public sealed class ProgressInfo
    {
        public int Count, Done;
    }

    /// <summary>The versions that the client has.</summary>
    public sealed class HttpVersionCheckRequest
    {
        public string? build_ver, res_ver;
    }

    /// <summary>The store pages of a newer app, and the base address of newer files; blank where there is nothing new.</summary>
    public sealed class HttpVersionCheckResponse
    {
        public string? android_path, ios_path, res_path;
    }

    /// <summary>The file "config.txt".</summary>
    public sealed class HttpVersionConfigList
    {
        public HttpVersionConfig?[]? list;
    }

    /// <summary>One file: its name on the device and on the server, its folder on both, and its digest.</summary>
    public sealed class HttpVersionConfig
    {
        public string? real_name, fake_name, path, md5;

        internal string Key => $"{path}/{fake_name}";
    }
}
