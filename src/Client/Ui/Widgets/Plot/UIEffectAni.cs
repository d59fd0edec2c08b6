using System.Numerics;
using Engine.Audio;
using Engine.Routines;
using Engine.Scene;

/// <summary>Plays a story effect by its name, a skeleton or particles with an optional sound, and removes it when it is done.</summary>
public sealed class UIEffectAni : Component
{
    /// <summary>With the effect's name.</summary>
    public const string TemplatePath = "PlotEffectPrefabs/{0}/prefab";

    private SceneObject? aniObj;
    private RoutineHandle? aniLoadRoutine;
    private GameAssetRequest? tempMatRequest;
    private Action<object?>? aniCompleteCallBack;
    private string? aniPath;
    private bool isPlayAni;

    public override void Destroying() => ResetCurrentObj();

    public override void Discarded() => ResetCurrentObj();

    /// <summary>Loads an effect, and plays it or keeps it ready.</summary>
    public void InitEffectAni(string path, bool isPlay)
    {
        isPlayAni = isPlay;
        if (path == aniPath && aniObj != null)
            return;

        Release();
        aniPath = path;
        aniLoadRoutine = RoutineProxy.Start(ObjectUtils.LoadGameAssetsEnumerator(string.Format(TemplatePath, path), OnLoaded));
    }

    /// <param name="callBack">Called once, with null, however the effect ends.</param>
    public void Play(string path, Action<object?>? callBack)
    {
        aniCompleteCallBack = callBack;
        if (aniObj == null || path != aniPath)
            InitEffectAni(path, isPlay: true);
        else
            PlayInstance(aniObj);
    }

    public void ResetCurrentObj()
    {
        Action<object?>? ended = aniCompleteCallBack;
        Release();
        aniCompleteCallBack = null;
        isPlayAni = false;

        // Last, because it may play the next effect.
        ended?.Invoke(null);
    }

    private void Release()
    {
        RoutineProxy.Stop(aniLoadRoutine);
        CancelCalls(ResetCurrentObj);
        ObjectUtils.DisposeGameAssetAndObj(tempMatRequest, aniObj);
        tempMatRequest = null;
        aniObj = null;
    }

    private void OnLoaded(GameAssetRequest request, SceneObject? instance)
    {
        tempMatRequest = request;
        aniObj = instance;
        if (instance == null)
        {
            ResetCurrentObj();
            return;
        }

        instance.Active = false;
        instance.Transform.SetParent(Transform, keepWorld: false);
        instance.Transform.LocalPosition = Vector3.Zero;
        instance.Transform.LocalScale = Vector3.One;
        if (isPlayAni)
            PlayInstance(instance);
    }

    private void PlayInstance(SceneObject instance)
    {
        if (instance.Get<SpineProperty>() is { } skeleton)
        {
            instance.Active = true;
            skeleton.PlaySkeletonGraphic("hurt", false, () =>
            {
                if (aniObj == instance)
                    ResetCurrentObj();
            });
        }
        else if (instance.Get<ParticleProperty>() is { } particles)
        {
            Utils.GetParentLayer(Owner, order => Emit(particles, order));
        }

        instance.Get<SoundSource>()?.Play();
    }

    private void Emit(ParticleProperty particles, int canvasOrder)
    {
        if (particles == null || particles.Owner != aniObj)
            return;

        particles.Owner.Active = true;
        particles.SetDefaultLayer(canvasOrder + particles.autoAddedLayer);
        CancelCalls(ResetCurrentObj);
        if (particles.particleDelayCompleteTime != 0)
            CallLater(ResetCurrentObj, particles.particleDelayCompleteTime);
    }
}
