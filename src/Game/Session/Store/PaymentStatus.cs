namespace Beaconry.Session.Entities;

/// <summary>How far an order is. The numbers are those of the wire.</summary>
public enum PaymentStatus
{
    InPayment = 0,
    Success = 1,
    Fail = 2,
    Refund = 3,
}
