namespace Beaconry.Session;

/// <summary>Leads one purchase at a time from the player's choice to the goods.</summary>
public sealed class UIPaymentController : Meditor
{
    public void Reset() { }
}
