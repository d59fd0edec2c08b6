using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>
/// The pools of what battles show many times: buff icons, floating numbers and skill names. They last as long as the program.
/// </summary>
public static class BattlePool
{
    public const string BuffIconPath = "Common/BattleBuffIconTemplete/Prefabs/buffIconTemplete";
    public const string DamageTextPath = "Common/BattleDamageTextTemplete/Prefabs/damageTextTemplete";
    public const string SkillNamePath = "Common/BattleShowSkillName/Prefabs/showSkillNamePrefab";

    // What has been handed out and has not come back.
    private static readonly List<SceneObject> _damageTexts = [], _showSkillNames = [];

    private static bool isInited;
    private static ObjectPool? buffIconTempletePool, damageTextTempletePool, showSkillTempletePool;

    static BattlePool() => GameLoop.Resetting += () =>
    {
        isInited = false;
        buffIconTempletePool = null;
        damageTextTempletePool = null;
        showSkillTempletePool = null;
        _damageTexts.Clear();
        _showSkillNames.Clear();
    };

    /// <summary>Loads the templates, once. A pool whose template is missing hands out nothing.</summary>
    public static IEnumerator Init()
    {
        if (isInited)
            yield break;

        isInited = true;
        yield return Load(BuffIconPath, 50, pool => buffIconTempletePool = pool);
        yield return Load(DamageTextPath, 100, pool => damageTextTempletePool = pool);
        yield return Load(SkillNamePath, 12, pool => showSkillTempletePool = pool);
    }

    /// <summary>Makes, one a frame, as many copies as a battle usually shows at once, so that its blows need not.</summary>
    public static IEnumerator Fill()
    {
        yield return Fill(showSkillTempletePool, 2);
        yield return Fill(buffIconTempletePool, 12);
        yield return Fill(damageTextTempletePool, 24);
    }

    /// <summary>Destroys the idle copies, or the busiest moment of any battle would be paid for in memory for good.</summary>
    public static void Clear()
    {
        showSkillTempletePool?.Clear();
        buffIconTempletePool?.Clear();
        damageTextTempletePool?.Clear();
    }

    public static SceneObject? GetBuff() => buffIconTempletePool?.Retrive();

    public static void RecycleBuff(SceneObject? obj) => buffIconTempletePool?.Recycle(obj);

    public static SceneObject? GetDamageText() => damageTextTempletePool?.Retrive();

    public static void AddDamageText(SceneObject? obj) => Note(_damageTexts, obj);

    public static void RecycleDamageText(SceneObject? obj)
    {
        _damageTexts.Remove(obj!);
        damageTextTempletePool?.Recycle(obj);
    }

    /// <summary>Whether the number has been handed out and shown, and has not come back.</summary>
    internal static bool IsShown(SceneObject number) => _damageTexts.Contains(number);

    /// <summary>Takes back every number, whichever fight has shown it.</summary>
    public static void DisposeDamageList() => Array.ForEach([.. _damageTexts], RecycleDamageText);

    public static SceneObject? GetShowSkillName() => showSkillTempletePool?.Retrive();

    public static void AddShowSkillNameText(SceneObject? obj) => Note(_showSkillNames, obj);

    public static void RecycleShowSkilName(SceneObject? obj)
    {
        _showSkillNames.Remove(obj!);
        showSkillTempletePool?.Recycle(obj);
    }

    public static void DisposeShowSkillNameList() => Array.ForEach([.. _showSkillNames], RecycleShowSkilName);

    // Content without battles has none of the bundles, and that is no error. The requests are never released.
    private static IEnumerator Load(string path, int size, Action<ObjectPool> made)
    {
        if (!GameAssetRequest.ParsePath(path, out _, out string bundle) || !AssetBundleManager.loader.IsListed(bundle))
            yield break;
        yield return GameAssets.Fetch<SceneObject>(
            path, request => made(new ObjectPool(request.asset as SceneObject, size, autoRecycle: false, dontDestoryOnLoad: true)));
    }

    private static IEnumerator Fill(ObjectPool? pool, int count)
    {
        yield return pool?.Instantiate(count);
        Picture.Preload(pool?.pool);
    }

    private static void Note(List<SceneObject> handedOut, SceneObject? item)
    {
        handedOut.RemoveAll(EngineObject.Missing);
        if (item != null && !handedOut.Contains(item))
            handedOut.Add(item);
    }
}
