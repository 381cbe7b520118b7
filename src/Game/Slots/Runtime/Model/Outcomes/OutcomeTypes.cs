namespace Beaconry.Slots.Outcomes;

/// <summary>Kinds of outcomes, for choosing among them. Each kind bears the name of its class.</summary>
[Flags]
public enum OutcomeTypes
{
    None = 0,
    LinesOutcome = 1,
    WaysOutcome = 2,
    FreeSpinOutcome = 4,
    JackpotOutcome = 8,
    PickBonusOutcome = 16,
    ReSpinOutcome = 32,
    ScatterOutcome = 64,
    BingoLinesOutcome = 128,
    BingoScatterOutcome = 256,
    ClusterOutcome = 512,
    All = 1023,
}
