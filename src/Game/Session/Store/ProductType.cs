/*
 * Tells coin packs from gem packs; store lists sort by these numbers.
 */
namespace Beaconry.Session.Entities;

public enum ProductType
{
    Coin = 1,
    Diamond = 2,
}
