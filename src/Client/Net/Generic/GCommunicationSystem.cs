/*
 * Turns each request for a channel into a call to the static factory, which picks the class to
 * construct by a fixed kind name; the default TCP variant only supplies the pieces and goes the
 * same way.
 */
using System.Collections;
using Engine.Assets;

namespace glib;

/// <summary>Makes channels. It keeps none: whoever asks for one owns it.</summary>
[ForScripts]
[BuiltInOnly]
public sealed class GCommunicationSystem : Singleton<GCommunicationSystem>, IRoutineInitializable, IInitializable
{
    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context) => CreateDefaultTcpChannel();

    /// <summary>The channel still needs its address, through its own <c>Initialize</c>.</summary>
    public ICommunicationChannel? CreateDefaultTcpChannel() => CreateTcpChannel(
        new CommunicationRootDefault(), new CommunicationDataFormater_Protobuf(), new CommunicationTarget_RemoteServer(), null);

    /// <summary>
    /// The result is nullable only because the factory gives null for an unknown kind; the constant
    /// used here matches its first case. The TCP channel's constructor reads none of the four
    /// arguments, so null will do for each.
    /// </summary>
    public ICommunicationChannel? CreateTcpChannel(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param) =>
        CommunicationChannelFactory.GetChannel(CommunicationChannelType.Tcp, rootPtl, dataFormatter, target, param);

    public ICommunicationChannel? CreateUdpChannel(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param) =>
        CommunicationChannelFactory.GetChannel(CommunicationChannelType.Udp, rootPtl, dataFormatter, target, param);

    /// <summary>
    /// The kind must equal the factory's case exactly, capitals included: "Http" matches, "http"
    /// would give null.
    /// </summary>
    public ICommunicationChannel? CreateHttpChannel(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param) =>
        CommunicationChannelFactory.GetChannel(CommunicationChannelType.Http, rootPtl, dataFormatter, target, param);
}
