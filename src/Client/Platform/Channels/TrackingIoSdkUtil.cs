/// <summary>Reports to the install-attribution SDK. This build has none: the one call that all go through is empty.</summary>
[ForScripts]
public static class TrackingIoSdkUtil
{
    /// <summary>
    /// The string, not the C# method name, identifies the call, so renaming a wrapper leaves the
    /// name it passes on unchanged.
    /// </summary>
    public static void setDebugMode(bool debugMode) => CallTrackingFunction("setDebugMode", debugMode);

    public static void setRegisterWithAccountID(string accountId) => CallTrackingFunction("setRegisterWithAccountID", accountId);

    public static void setLoginSuccessBusiness(string accountId) => CallTrackingFunction("setLoginSuccessBusiness", accountId);

    /// <summary>
    /// The arguments are packed in the order written: setOrder("t1", "CNY", 6) arrives as an array
    /// of "t1", "CNY" and a boxed float 6.
    /// </summary>
    public static void setOrder(string transactionId, string currencyType, float currencyAmount) =>
        CallTrackingFunction("setOrder", transactionId, currencyType, currencyAmount);

    public static void setPayment(string transactionId, string paymentType, string currencyType, float currencyAmount) =>
        CallTrackingFunction("setPayment", transactionId, paymentType, currencyType, currencyAmount);

    public static void setAdClick(string adPlatform, string adId) => CallTrackingFunction("setAdClick", adPlatform, adId);

    public static void setAdShow(string adPlatform, string adId, string fill) => CallTrackingFunction("setAdShow", adPlatform, adId, fill);

    public static void setAppDuration(long duration) => CallTrackingFunction("setAppDuration", duration);

    public static void setPageDuration(string activityName, long duration) =>
        CallTrackingFunction("setPageDuration", activityName, duration);

    /// <summary>
    /// With no further arguments, paramList is an empty array, not null.
    /// </summary>
    public static void exitSdk() => CallTrackingFunction("exitSdk");

    /// <summary>
    /// Public, so a caller can also pass a name that has no wrapper; no name is checked, and
    /// nothing is returned or raised.
    /// </summary>
    public static void CallTrackingFunction(string methodName, params object?[] paramList)
    {
    }
}
