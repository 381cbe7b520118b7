/*
 * Walks the components below its node to halt or release them, and does the same to tweens and
 * shared routines, which are not limited to this node. Pause and Resume take the same three steps
 * in opposite directions.
 */
namespace Beaconry.Ui;

/// <summary>Stops everything that moves below its object, and all tweens and shared routines with it.</summary>
public sealed class PauseController : Component
{
    public void Pause()
    {
        SetPause(true);
        Game.Tweens.PauseAll();
        GameCoroutine.PauseAllEnumerator();
    }

    public void Resume()
    {
        SetPause(false);
        Game.Tweens.ResumeAll();
        GameCoroutine.ResumeAllEnumerator();
    }

    void SetPause(bool pause)
    {
        foreach (Component component in Node.GetAllBelow<Component>())
        {
            switch (component)
            {
                case SkeletonView { IsActive: true } skeleton:
                    // Resuming sets the speed to 1, not to an earlier value.
                    skeleton.Speed = pause ? 0 : 1;
                    break;
                case Particles particles when pause && particles.IsPlaying:
                    particles.Pause();
                    break;
                // Only paused particles are played again, so those that had stopped before the
                // pause stay still.
                case Particles { IsPaused: true } particles when !pause:
                    particles.Play();
                    break;
                case IPause pausable:
                    pausable.Pause = pause;
                    break;
            }
        }
    }
}
