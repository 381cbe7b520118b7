namespace Beaconry.Server.Platform;

/// <summary>What the next calls of the platform lead to. A choice other than the usual one holds for one call.</summary>
public sealed class PlatformSettings
{
    public SocialChoice Facebook { get; set; } = new() { Id = "f1", Name = "Ann" };
    public SocialChoice Google { get; set; } = new() { Id = "g1", Name = "Ann" };
    public PurchaseChoice Purchase { get; set; } = new();

    /// <summary>Not 0: the next install fails with this code.</summary>
    public long InstallError { get; set; }

    public bool CanMakePurchases { get; set; } = true;

    /// <summary>Not 0: the next start of the billing fails with this code.</summary>
    public long BillingError { get; set; }
}

public sealed record SocialChoice
{
    public SocialResult Result { get; init; }
    public string Id { get; init; } = "";
    public string Name { get; init; } = "";

    /// <summary>For <see cref="SocialResult.Failure"/>.</summary>
    public long Code { get; init; } = 2100;
}

public enum SocialResult
{
    /// <summary>The player agreed. Whether the identity is free, this account's or another's shows by itself.</summary>
    Success,

    /// <summary>Another account owns the identity; made when there is none.</summary>
    Taken,

    /// <summary>The platform reports a conflict, but no account with it.</summary>
    ConflictWithoutAccount,

    Cancel,
    Failure,
}

public sealed record PurchaseChoice
{
    public PurchaseResult Result { get; init; }

    /// <summary>For <see cref="PurchaseResult.PaidLate"/>.</summary>
    public long Seconds { get; init; } = 3;
}

public enum PurchaseResult
{
    Paid,

    /// <summary>The player sees success at once; the coins come some seconds later.</summary>
    PaidLate,

    NeverSettled,

    /// <summary>The payment went through, but the server does not accept it.</summary>
    Refused,

    Cancelled,
    Failed,
    FailedWithoutDetail,
}
