using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Input;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;

/// <summary>
/// Records a voice message until the pointer is released, it is told to stop, or the time is over, and hands over the file: an MP3 file,
/// or the WAV file on a machine without an encoder.
/// </summary>
[BuiltInOnly]
public sealed class AudioRecorder : Component
{
    /// <summary>These two frame every recording, also one that fails: the game is silent between them.</summary>
    public static Action? OnRecordStartCallback, OnRecordEndCallback;

    private static AudioRecorder? _sInstance;

    private Action<string, int>? OnNewRecordCreated;
    private Action? OnRecordStop;
    private SoundClip? _currentAudioClip;
    private RoutineHandle? _currentRecordRoutine;
    private int _maxSeconds = 30;
    private int _frequency = 22050;

    static AudioRecorder() => GameLoop.Resetting += () => OnRecordStartCallback = OnRecordEndCallback = null;

    /// <summary>Null before <see cref="Initialize"/>.</summary>
    public static AudioRecorder? Instance => _sInstance.OrNull();

    public bool Recording { get; private set; }

    public bool ConvertToMp3 { get; set; } = true;

    public Mp3Preset Mp3BitRate { get; set; } = GetDefaultBitRate();

    public Mp3RateMode Mp3VbrMode { get; set; }

    public bool StopOnMouseButtonUp { get; set; } = true;

    public static void Initialize() => _sInstance = Instance ?? SceneObject.CreateKept<AudioRecorder>("_AudioRecorder");

    public override void EachFrame()
    {
        if (StopOnMouseButtonUp && Recording && !Pointer.IsDown)
            StopRecordAudio();
    }

    public static Mp3Preset GetDefaultBitRate() => Mp3Preset.Abr8;

    public static Mp3Preset[] GetAvailableBitRateList() => Enum.GetValues<Mp3Preset>();

    /// <param name="callback">Gets the file's path and one of <see cref="AudioRecordHelperFlag"/>.</param>
    public void SetOnNewRecordCreatedCallback(Action<string, int>? callback) => OnNewRecordCreated = callback;

    /// <param name="callback">Comes last in every ending, with or without a file.</param>
    public void SetOnRecordStopCallback(Action? callback) => OnRecordStop = callback;

    public void SetMaxRecordSeconds(int maxSeconds) => _maxSeconds = maxSeconds;

    public void SetRecordFrequency(int frequency) => _frequency = frequency;

    public string GetWavRecordFilePath() => Path.Combine(App.PersistentPath, "__tmp_wav_.wav");

    public string GetMp3RecordFilePath() => Path.Combine(App.PersistentPath, "__tmp_wav_.mp3");

    /// <summary>A recording in progress is dropped.</summary>
    public void StartRecord()
    {
        EndCaptureRoutine();
        Guarded.Run(OnRecordStartCallback, this);

        Destroy(_currentAudioClip);
        _currentAudioClip = null;
        Guarded.Run(() => _currentAudioClip = Microphone.Start(loop: false, _maxSeconds, _frequency), this);
        Recording = _currentAudioClip != null;
        if (Recording)
            _currentRecordRoutine = RunRoutine(WaitUntilFull());
        else
            Finish(AudioRecordHelperFlag.NEW_RECORD_FLAG_STOP_BY_HAND);
    }

    public void StopRecordAudio()
    {
        if (Microphone.IsCapturing)
            Finish(AudioRecordHelperFlag.NEW_RECORD_FLAG_STOP_BY_HAND);
    }

    /// <exception cref="PlatformException">The machine has no encoder.</exception>
    public void ConvertWaveToMp3File(string waveFileName, string mp3FileName, Mp3Preset bitRate) =>
        File.WriteAllBytes(mp3FileName, Mp3Encoder.Encode(File.ReadAllBytes(waveFileName), (int)bitRate, Mp3VbrMode));

    private IEnumerator WaitUntilFull()
    {
        while (Microphone.IsCapturing)
            yield return null;
        Finish(AudioRecordHelperFlag.NEW_RECORD_FLAG_TIME_OVER);
    }

    private void EndCaptureRoutine()
    {
        EndRoutine(_currentRecordRoutine);
        Recording = false;
    }

    private void Finish(int flag)
    {
        // After a full clip the position is 0, which stands for all of it.
        int position = Microphone.Position;
        Microphone.End();
        EndCaptureRoutine();
        try
        {
            TriggerNewRecordEvent(flag, position);
        }
        finally
        {
            Guarded.Run(OnRecordStop, this);
        }
    }

    private void TriggerNewRecordEvent(int flag, int position)
    {
        Guarded.Run(OnRecordEndCallback, this);
        if (_currentAudioClip == null)
            return;

        string path = GetWavRecordFilePath();
        WavFileUtil.SaveAudioClipToWavFile(_currentAudioClip, path, position);
        if (ConvertToMp3 && Mp3Encoder.IsAvailable)
        {
            ConvertWaveToMp3File(path, GetMp3RecordFilePath(), Mp3BitRate);
            path = GetMp3RecordFilePath();
        }

        OnNewRecordCreated?.Invoke(path, flag);
    }
}
