using glib;
using Pbdef;

/// <summary>Reads a message, as bytes or as Base64 text, and files its members under the keys that the text formats use.</summary>
public sealed class I18NConfParser_Protobuf(Type decoderType) : I18NConfParser(new ConfigSystemConfParser_Protobuf(decoderType))
{
    private protected override void AddField(I18NConfItem item, string name, string value)
    {
        // A message cannot tell an empty member from one that was left out, which must keep its default.
        if (value == "")
            return;

        item.DicKeyValuePair[name switch
        {
            nameof(I18NBundleConfigItem.ResourcePathAndroid) => I18NConstDefine.BundleResourcePathPrefix + "Android",
            nameof(I18NBundleConfigItem.ResourcePathIOS) => I18NConstDefine.BundleResourcePathPrefix + "iOS",
            _ => char.ToLowerInvariant(name[0]) + name[1..],
        }] = value;
    }
}
