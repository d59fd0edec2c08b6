using System.Numerics;
using Engine.Audio;
using Engine.Particles;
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

    /// <summary>Loads an effect, and plays it or keeps it ready. The one before stays until then.</summary>
    public void InitEffectAni(string path, bool isPlay)
    {
        isPlayAni = isPlay;
        RoutineProxy.Stop(aniLoadRoutine);
        if (path == aniPath && aniObj != null)
            return;

        // One that ends inside the call may have begun the next already.
        aniLoadRoutine = null;
        RoutineHandle? started = RoutineProxy.Start(ObjectUtils.LoadGameAssetsEnumerator(
            string.Format(TemplatePath, path), (request, instance) => OnLoaded(path, request, instance)));
        aniLoadRoutine ??= started;
    }

    /// <param name="callBack">Called once, with null, however the effect ends.</param>
    public void Play(string path, Action<object?>? callBack)
    {
        aniCompleteCallBack = callBack;
        if (aniObj == null || path != aniPath)
        {
            InitEffectAni(path, isPlay: true);
            return;
        }

        RoutineProxy.Stop(aniLoadRoutine);
        PlayInstance(aniObj);
    }

    public void ResetCurrentObj()
    {
        RoutineProxy.Stop(aniLoadRoutine);
        RemoveInstance();
        isPlayAni = false;
        CallBack();
    }

    private void OnLoaded(string path, GameAssetRequest request, SceneObject? instance)
    {
        RemoveInstance();
        aniLoadRoutine = null;
        tempMatRequest = request;
        aniObj = instance;
        aniPath = path;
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

    private void RemoveInstance()
    {
        CancelCalls(OnEnded);
        ObjectUtils.DisposeGameAssetAndObj(tempMatRequest, aniObj);
        tempMatRequest = null;
        aniObj = null;
    }

    private void OnEnded()
    {
        if (aniLoadRoutine is not { IsDone: false })
        {
            ResetCurrentObj();
            return;
        }

        // The next one goes on loading. When it is to be played, the callback is waiting for that.
        RemoveInstance();
        if (!isPlayAni)
            CallBack();
    }

    /// <summary>Comes last, because it may play the next effect.</summary>
    private void CallBack()
    {
        Action<object?>? ended = aniCompleteCallBack;
        aniCompleteCallBack = null;
        ended?.Invoke(null);
    }

    private void PlayInstance(SceneObject instance)
    {
        if (instance.Get<SpineProperty>() is { } skeleton)
        {
            instance.Active = true;
            skeleton.PlaySkeletonGraphic("hurt", false, () =>
            {
                if (aniObj == instance)
                    OnEnded();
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

        // One that still shows emits anew. What it has emitted goes on, so that rain has no gap.
        foreach (ParticleSystem system in particles.GetAllBelow<ParticleSystem>())
        {
            system.Stop();
            system.Play();
        }

        particles.Owner.Active = true;
        particles.SetDefaultLayer(canvasOrder + particles.autoAddedLayer);
        CancelCalls(OnEnded);
        if (particles.particleDelayCompleteTime != 0)
            CallLater(OnEnded, particles.particleDelayCompleteTime);
    }
}
