/*
 * Passes each question to a screen's callback and makes a routine that waits on this object go on
 * only after ConfirmHotUpdate has stored the answer.
 */
using glib;

/// <summary>Hands the hot update's questions to a screen, and keeps the run waiting until <see cref="ConfirmHotUpdate"/>.</summary>
public class WaitForHotUpdateConfirm(
    Action<int, string, string>? confirmAction, Action<int>? confirmOnFailedAction, Action<Exception>? anyExceptionHandler)
    : WaitAndConfirmInstruction
{
    private bool _keepWaiting = true;

    public override bool keepWaiting => _keepWaiting;

    public override void DoConfirmAction(int totalSize, string currentVersion, string newVersion)
    {
        // Set before the callback, which may call ConfirmHotUpdate at once; set afterwards, it
        // would undo that answer and the run would wait on.
        _keepWaiting = true;
        confirmAction?.Invoke(totalSize, currentVersion, newVersion);
    }

    public override void DoConfirmOnFailedAction(int restSize)
    {
        _keepWaiting = true;
        confirmOnFailedAction?.Invoke(restSize);
    }

    public override void DoHandleException(Exception exception) => anyExceptionHandler?.Invoke(exception);

    public void ConfirmHotUpdate(bool confirm)
    {
        Confirmed = confirm;
        _keepWaiting = false;
    }
}
