/*
 * Fills the static device fields and Instance when the component is created on an iPhone; on
 * another device the component removes itself. The static methods need no Instance: they return
 * constants, write to the log or do nothing. Messages from the host enter through Log or OnMessage
 * and reach the log only after HostText has masked them.
 */
using System.Collections;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Platform;
using Engine.Scene;

/// <summary>The bridge to an iPhone's host app. This build has none behind it, so every question has a fixed answer.</summary>
public sealed class IOSNative : Component
{
    public static string deviceName = "";
    public static string deviceModel = "";
    public static string language = "";

    public static IOSNative? Instance { get; private set; }

    public override void Created()
    {
        if (!Utils.IsIPhone())
        {
            deviceName = deviceModel = "";
            Destroy(this);
            return;
        }

        Owner.KeepAcrossScenes();
        JsonNode? device = HostText.Parse(GetDeviceInfo());
        // The model comes before the name, because IOSDeviceName builds its patterns from
        // deviceModel.
        deviceModel = JsonUtils.GetString(device, "deviceModel")!;
        deviceName = IOSDeviceName(JsonUtils.GetString(device, "deviceName")!);
        language = JsonUtils.GetString(device, "Language")!;
        Instance = this;
    }

    /// <summary>The owner's name out of a device name such as "Anna's iPhone".</summary>
    public static string IOSDeviceName(string deviceName)
    {
        // Escaped, so that a dot or bracket in the model is matched literally.
        string model = Regex.Escape(deviceModel);
        // The first match wins, so quoted forms stand before plain ones. With the model iPhone,
        // "Anna"'s iPhone gives Anna by the first pattern, while the second would keep the quotes.
        string[] patterns =
        [
            $"^\"(?<name>.*)\"'s\\s+{model}$",
            $@"^(?<name>.*)'s\s+{model}$",
            $"^\"(?<name>.*)\"的\\s*{model}$",
            $@"^“(?<name>.*)”的\s*{model}$",
            $@"^(?<name>.*)的\s*{model}$",
            $@"^{model}(\s+)(of|de)(?<name>.*)$",
        ];
        string? owner = patterns.Select(pattern => Regex.Match(deviceName, pattern))
            .FirstOrDefault(match => match.Success)?.Groups["name"].Value;
        // No match and an empty name both end here, and give the whole device name back.
        return string.IsNullOrEmpty(owner) ? deviceName : owner;
    }

    public static string GetVersion() => App.Version;

    public static bool IsPushPermissionOn() => false;

    public static bool IsAppInstalled(string? appName) => false;

    public static bool JoinQQGroup(string qqGroupKey) => true;

    public static string GetIdfa() => "";

    public static string GetNetworkOperatorName() => "";

    public static void CopyTextToClipboard(string? str) => Debug.Log("CopyTextToClipboard" + HostText.Masked(str));

    public static void OpenPushAuthUI()
    {
    }

    public static void RegisterPushToSystem()
    {
    }

    public static void RegisterNotifyOnLogin() => RoutineProxy.StartWithoutStop(ReportToken());

    public static void LaunchNativeShare(string url)
    {
    }

    public static void LaunchSystemShareText(string content)
    {
    }

    public static void LaunchSystemShareImage(string filePath)
    {
    }

    /// <summary>
    /// The prefix makes the text invalid JSON, so masking cuts it at the first secret name:
    /// {"token":"x"} is logged as [iOS]{"token ***.
    /// </summary>
    [HostMessage]
    public void Log(string? message) => OnMessage("[iOS]" + message);

    [HostMessage]
    public void OnMessage(string? param)
    {
        if (Utils.IsIPhone())
            Debug.Log(HostText.Masked(param));
    }

    private static string GetDeviceInfo() => "";

    /// <summary>There is no push token to report.</summary>
    [ForScripts]
    private static IEnumerator ReportToken()
    {
        // Makes the method an iterator, which ends at its first step.
        yield break;
    }
}
