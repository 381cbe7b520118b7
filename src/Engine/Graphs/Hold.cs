/*
 * Polls Elapsed on each update, so even zero seconds last until the next one.
 */
namespace Engine;

/// <summary>Ends after some seconds.</summary>
public sealed class Hold : GraphAction
{
    public float seconds = 1;

    protected override void OnUpdate()
    {
        if (Elapsed >= seconds)
            EndAction();
    }
}
