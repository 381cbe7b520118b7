/*
 * Runs a banner through a single animation whose events enable the button, start the particles and
 * play the sounds. The handlers are attached from OnCreated to OnDestroyed, while Show loads the
 * picture and starts the animation once the load has answered. The end of the animation or a press
 * closes the banner, and a press then enters the machine. SlotID must be set before Show.
 */
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>A banner that offers a machine which has just opened.</summary>
public sealed class AppPopUpUnlockMeditor : AppPopUpMeditorBase
{
    /// <summary>Its "Intro" is the whole visit; the button works from its event "PlayAble" on.</summary>
    public SkeletonView skel_main = null!;
    public GameButton playButton = null!;
    public Particles? particle_burst_effect;
    public Picture img_icon = null!;
    public Speaker audio_effect = null!;
    public Dictionary<string, SoundClip> audio_res_list = [];

    bool AssetLoadResult;

    public int SlotID { get; set; }

    public override void InitView(object? initParam)
    {
        base.InitView(initParam);
        SlotID = (int)initParam!;
    }

    protected override void OnCreated()
    {
        skel_main.Completed += OnCompleted;
        skel_main.Event += OnEvent;
        playButton.pointClick += PlayClick;
    }

    protected override void OnDestroyed()
    {
        skel_main.Completed -= OnCompleted;
        skel_main.Event -= OnEvent;
        playButton.pointClick -= PlayClick;
        // The base still has to drop its lobby listener when the node goes without having been
        // closed.
        base.OnDestroyed();
    }

    public override void Show()
    {
        base.Show();
        // Answers without a picture too, so the banner runs either way and only the opening sound
        // is left out.
        UnlockIcons.Load(SlotID, img_icon, loaded =>
        {
            AssetLoadResult = loaded;
            particle_burst_effect?.Stop();
            playButton.touchable = false;
            skel_main.Play("Intro");
            if (loaded)
                Play("GameUnlock_Slider", loop: false);
        });
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        // The animation picks its own sounds: "event_sound" carries the key for audio_res_list in
        // its text, and a number of 1 makes the clip loop.
        if (e.Name == "PlayAble")
            playButton.touchable = true;
        else if (e.Name == "burst")
            particle_burst_effect?.Play();
        else if (e.Name == "event_sound")
            Play(e.Text, e.Number == 1);
    }

    void Play(string name, bool loop)
    {
        // A name without a clip is passed over in silence.
        if (!audio_res_list.TryGetValue(name, out SoundClip? clip))
            return;
        audio_effect.Volume = 1;
        if (loop)
            audio_effect.PlayLoop(clip);
        else
            audio_effect.PlayOnce(clip);
    }

    void OnCompleted(SkeletonRun run)
    {
        playButton.touchable = false;
        Close();
    }

    void PlayClick(PointerData? click)
    {
        playButton.touchable = false;
        Close();
        new UnlockedMachine(SlotID).Enter("lvl_up");
    }

    public override void Close()
    {
        // Clearing the flag after the release keeps a repeated Close from unloading the picture
        // twice, as this part runs before the base checks isShowing.
        if (AssetLoadResult)
            UnlockIcons.Release(SlotID);
        AssetLoadResult = false;
        base.Close();
    }
}
