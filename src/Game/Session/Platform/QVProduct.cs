/*
 * Brings the product lists of different billings into common types. Each payment wrapper hands
 * ProductList.Read the text of an answer and the From method that knows its field names; what a
 * billing does not send stays null or zero.
 */
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>A product as the billing of the platform sells it.</summary>
public sealed class QVProduct
{
    public string? ProductId { get; init; }
    public string? Title { get; init; }
    public string? Description { get; init; }
    public string? PriceCurrencyCode { get; init; }
    public string? FormattedPrice { get; init; }

    /// <summary>In millionths.</summary>
    public long Price { get; init; }
    public string? Icon { get; init; }
    /// <summary>
    /// Filled by FromAdyen only.
    /// </summary>
    public string? currencyLable { get; init; }

    public string? GetTitle() => Title;
    public string? GetFormattedPrice() => FormattedPrice;

    /// <summary>
    /// The one reader that sets Price: 4990000 means 4.99. Without price_amount_micros it stays 0.
    /// </summary>
    internal static QVProduct FromGoogle(JsonElement json) => new()
    {
        ProductId = json.TextOrNull("productId"),
        Title = json.TextOrNull("title"),
        Description = json.TextOrNull("description"),
        PriceCurrencyCode = json.TextOrNull("price_currency_code"),
        FormattedPrice = json.TextOrNull("price"),
        Price = json.TryGetProperty("price_amount_micros", out JsonElement price) ? price.GetInt64() : 0,
    };

    /// <summary>
    /// A subscription gets no FormattedPrice, even when the entry carries a price, so whoever shows
    /// it must expect null.
    /// </summary>
    internal static QVProduct FromAmazon(JsonElement json) => new()
    {
        ProductId = json.TextOrNull("sku"),
        Title = json.TextOrNull("title"),
        Description = json.TextOrNull("description"),
        FormattedPrice = json.TextOrNull("productType") == "SUBSCRIPTION" ? null : json.TextOrNull("price"),
        Icon = json.TextOrNull("smallIconUrl"),
    };

    internal static QVProduct FromAdyen(JsonElement json) => new()
    {
        ProductId = json.TextOrNull("product_id"),
        Title = json.TextOrNull("title"),
        Description = json.TextOrNull("description"),
        PriceCurrencyCode = json.TextOrNull("price_currency_code"),
        FormattedPrice = json.TextOrNull("price"),
        currencyLable = json.TextOrNull("currency_label"),
    };
}

public sealed class QVSubscriptProduct
{
    public string? productId { get; init; }
    public long createTs { get; init; }

    /// <summary>
    /// The id may be missing, but create_ts may not: GetProperty throws without it.
    /// </summary>
    internal static QVSubscriptProduct From(JsonElement json) => new()
    {
        productId = json.TextOrNull("product_id"),
        createTs = json.GetProperty("create_ts").GetInt64(),
    };
}

static class ProductList
{
    /// <summary>Reads as many entries as are sound.</summary>
    public static List<T> Read<T>(string text, Func<JsonElement, T> read)
    {
        // Declared outside the try so that entries read before a failure survive. If the third of
        // five ends in a FormatException, the first two are returned and the last two are not
        // read.
        List<T> products = [];
        // An empty text is not valid JSON; it counts as an empty list and logs no error.
        if (text == "")
            return products;
        try
        {
            return Json.Read(text, list =>
            {
                foreach (JsonElement product in list.EnumerateArray())
                    products.Add(read(product));
                return products;
            });
        }
        catch (FormatException e)
        {
            QVSdkUtils.Log(QVLogType.QVError, $" Failed to parse products info: {e.Message}");
            return products;
        }
    }
}
