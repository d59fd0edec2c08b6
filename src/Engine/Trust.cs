using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Engine.Platform;
using Engine.Skeletons;
using Engine.Text;

namespace Engine;

/// <summary>
/// The one answer to "may this act?" for all that comes from outside: updates, bundles, language packs and what servers answer.
/// To act is to run code, to put components on the screen, to open a web page unasked, or to choose the server that the player's secrets
/// go to. What nobody vouches for is read, seen and heard, and no more.
/// </summary>
public static class Trust
{
    private static readonly Type[] OnlyShown =
    [
        typeof(TextFile), typeof(Font), typeof(SoundClip), typeof(Texture), typeof(Sprite), typeof(SpriteAtlas), typeof(SkeletonData),
    ];

    /// <summary>Whether its scripts may run, other bundles may refer to it, and what it says about the game's servers counts.</summary>
    public static bool MayAct(this Origin origin) => origin != Origin.Unknown;

    /// <summary>Whether a bundle may give out assets of that type.</summary>
    public static bool MayBring(this Origin origin, Type asset) => origin.MayAct() || OnlyShown.Contains(asset);

    /// <summary>Whether a template may carry the component.</summary>
    public static bool MayCarry(this Origin origin, Type component) =>
        origin == Origin.Program || (origin.MayAct() && !component.IsDefined(typeof(BuiltInOnlyAttribute), inherit: true));

    /// <summary>
    /// Of what came from an address in the settings: the publisher, when nobody on the way can have changed it. An address that a server
    /// or a player named proves nothing, however the answer came.
    /// </summary>
    public static Origin OfAnswerFrom(string url) =>
        Address.TryWeb(url, out Uri? address) && (address.Scheme == Uri.UriSchemeHttps || address.IsLoopback)
            ? Origin.Publisher
            : Origin.Unknown;
}
