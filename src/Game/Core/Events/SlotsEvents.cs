/*
 * Holds the keys under which listeners and raisers meet on SlotsEventDispatcher. Each value
 * repeats its constant's name and must stay distinct, since two equal values would share one set
 * of listeners. The compiler does not tie a name to its payload: both sides must use the same
 * value types, or the dispatcher throws.
 */
namespace Beaconry.Core;

/// <summary>The names of the slot bus: the moments of a running machine.</summary>
public static class SlotsEvents
{
    /// <summary>
    /// Constants are copied into the code that uses them, so after a change of value every assembly
    /// that refers to it must be rebuilt.
    /// </summary>
    public const string SPIN_CLICK = "SPIN_CLICK";
    public const string IDLE = "IDLE";
    public const string AUTOSPIN_IDLE = "AUTOSPIN_IDLE";
    public const string SPIN_START = "SPIN_START";
    public const string SPIN_END = "SPIN_END";
    public const string FREESPIN_TRIGGER = "FREESPIN_TRIGGER";
    public const string PICK_TRIGGER = "PICK_TRIGGER";
    public const string RESPIN_TRIGGER = "RESPIN_TRIGGER";
    /// <summary>
    /// Free spins, pick and respin each have a trigger and a start and complete name for both
    /// entering and leaving.
    /// </summary>
    public const string FREESPIN_ENTER_START = "FREESPIN_ENTER_START";
    public const string FREESPIN_ENTER_COMPLETE = "FREESPIN_ENTER_COMPLETE";
    public const string FREESPIN_EXIT_START = "FREESPIN_EXIT_START";
    public const string FREESPIN_EXIT_COMPLETE = "FREESPIN_EXIT_COMPLETE";
    /// <summary>
    /// The key is matched letter for letter, double R included; a dispatch under any other spelling
    /// finds no listeners here and raises no error.
    /// </summary>
    public const string RETRRIGGER_START = "RETRRIGGER_START";
    public const string RETRRIGGER_COMPLETE = "RETRRIGGER_COMPLETE";
    public const string PICK_ENTER_START = "PICK_ENTER_START";
    public const string PICK_ENTER_COMPLETE = "PICK_ENTER_COMPLETE";
    public const string PICK_EXIT_START = "PICK_EXIT_START";
    public const string PICK_EXIT_COMPLETE = "PICK_EXIT_COMPLETE";
    public const string RESPIN_ENTER_START = "RESPIN_ENTER_START";
    public const string RESPIN_ENTER_COMPLETE = "RESPIN_ENTER_COMPLETE";
    public const string RESPIN_EXIT_START = "RESPIN_EXIT_START";
    public const string RESPIN_EXIT_COMPLETE = "RESPIN_EXIT_COMPLETE";
    public const string PRELUDE_START = "PRELUDE_START";
    public const string PRELUDE_COMPLETE = "PRELUDE_COMPLETE";
    public const string ANIMATE_WINMETER = "ANIMATE_WINMETER";
    public const string WIN_CELEBRATION = "WIN_CELEBRATION";
    public const string STAGE_CHANGE = "STAGE_CHANGE";
    public const string AUTOSPIN_ON = "AUTOSPIN_ON";
    public const string AUTOSPIN_OFF = "AUTOSPIN_OFF";
    public const string BET_CHANGE = "BET_CHANGE";
    /// <summary>
    /// Pause and resume are separate names, so whoever listens for one must add the other as well.
    /// </summary>
    public const string SLOTS_PAUSE_FSM = "SLOTS_PAUSE_FSM";
    public const string SLOTS_RESUME_FSM = "SLOTS_RESUME_FSM";
    public const string SHOW_PANEL = "SHOW_PANEL";
    public const string OPEN_RULES_WINDOW = "OPEN_RULES_WINDOW";
    public const string CLOSE_RULES_WINDOW = "CLOSE_RULES_WINDOW";
    public const string PAUSE_ALL_SLOT_AUDIOS = "PAUSE_ALL_SLOT_AUDIOS";
    public const string RESUME_ALL_SLOT_AUDIOS = "RESUME_ALL_SLOT_AUDIOS";
}
