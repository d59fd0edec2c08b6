namespace glib;

/// <summary>A file that has arrived and passed its check, and is not yet written.</summary>
/// <param name="DstPath">The download path.</param>
/// <param name="SrcPath">The version path.</param>
public readonly record struct DownloadedFile(string DstPath, string SrcPath, string Md5, int Size, byte[] ResultBytes);
