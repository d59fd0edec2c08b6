/*
 * Builds the set of basic managers, giving each a child object of its own under this root, named
 * for example "_bsc_PopupMgr".
 */
using Engine.Assets;
using Engine.Audio;
using Engine.Scene;

/// <summary>The parent of the managers that live as long as the process.</summary>
[BuiltInOnly]
public sealed class GlobalScriptRoot : ComponentSingleton<GlobalScriptRoot>
{
    public void AddBasicSystemManagers()
    {
        // Nothing here guards against a second call, which would add another set of children.
        AddBasicSystemComponent<GameManager>();
        AddBasicSystemComponent<SoundListener>();
        AddBasicSystemComponent<GameAssets>();
        AddBasicSystemComponent<UIManager>();
        AddBasicSystemComponent<PopupMgr>();
        AddBasicSystemComponent<UpdateManager>();
        AddBasicSystemComponent<ModelSpriteMgr>();
    }

    public void AddBasicSystemComponent<T>() where T : Component
    {
        var host = new SceneObject("_bsc_" + typeof(T).Name);
        // Parented before the component is added, so the component starts out under the root.
        host.Transform.SetParent(Transform, keepWorld: false);
        host.Add<T>();
    }
}
