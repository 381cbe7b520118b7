namespace Beaconry.Slots;

// About the reply's records and the cursor that says which of them is shown.

public sealed class CheckSpinRecordExist : GraphCondition
{
    protected override bool Check() => Services.slotService.GetSpinResult().SpinRecord.Count > 0;
}

public sealed class CheckSpinRecordIndex : GraphCondition
{
    public int value;
    public CompareMethod checkType;

    protected override bool Check() => checkType.Holds(Services.slotService.GetSpinRecordIndex(), value);
}

public sealed class HasMoreSpinRecord : GraphCondition
{
    protected override bool Check() => Services.slotService.HasMoreSpinRecord();
}
