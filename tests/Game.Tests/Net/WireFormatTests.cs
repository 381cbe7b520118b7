/*
 * Pins the generated protobuf classes to exact bytes, so that a changed field number, type or name
 * fails here. Written pairs messages with their hex, and one theory checks both directions over
 * those pairs. The other tests cover the RawPacket envelope, unknown and unpacked fields, broken
 * UTF-8, and the order and names in the schema. Hex and Bytes translate between arrays and spaced
 * hex text.
 */
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Beaconry.Net.Tests;

/// <summary>The schema against bytes that other ends of the wire write and read.</summary>
public class WireFormatTests
{
    /// <summary>
    /// Found by reflection: protobuf generates a class ending in "Reflection" for a schema file,
    /// with its descriptor in a static property. Another type with that ending but no such property
    /// would fail here with a null reference.
    /// </summary>
    static readonly FileDescriptor[] files =
        [.. typeof(msg.SpinRequest).Assembly.GetTypes()
            .Where(type => type.Name.EndsWith("Reflection", StringComparison.Ordinal))
            .Select(type => type.GetProperty("Descriptor", BindingFlags.Public | BindingFlags.Static)!.GetValue(null))
            .Cast<FileDescriptor>()];

    /// <summary>
    /// A field starts with a tag, its number times eight plus the wire type: 12 is field 2 with a
    /// length, and 80 01 is the varint 128, field 16. A row with -1 needs ten bytes because
    /// negative int32 values are widened to 64 bits. A message that is set but empty still writes
    /// its tag and a zero length, as in 12 00, while a scalar at its default writes nothing.
    /// </summary>
    public static TheoryData<IMessage, string> Written => new()
    {
        { new msg.SpinRequest { ThemeID = 5, BetInfo = new() { BetMultiplier = 3 } }, "08 05 12 02 08 03" },
        { new msg.SpinRequest { ThemeID = -1 }, "08 FF FF FF FF FF FF FF FF FF 01" },
        { new msg.SpinRequest { BetInfo = new() }, "12 00" },
        { new msg.EntryPointRequest { From = msg.EntryPointFromType.Oss }, "30 01" },
        { new msg.EntryPointResponse { ResourceDetail = new() }, "1A 00" },
        { new msg.TreasureChestInfo { Weights = { 1, 2, 3 } }, "32 03 01 02 03" },
        { new msg.TreasureChest { Weights = { 1, 2, 3 } }, "3A 03 01 02 03" },
        { new msg.PlayerStatsResponse { MaxValue = new() }, "12 00" },
        { new msg.PlayerStatsResponse.Types.StatsMaxValue { WinRate = 1 }, "25 00 00 80 3F" },
        { new msg.RenameResponse { Name = "Ada" }, "12 03 41 64 61" },
        { new msg.TaskFinishRequest { ID = 5, FinishMode = msg.FinishMode.UseGem }, "08 05 18 01" },
        { new msg.OpeningQuestResponse { RewardStatus = msg.OpeningQuestResponse.Types.GroupRewardStatus.Finished }, "80 01 01" },
        { new msg.BuffParam { Value3 = -0f }, "" },
        { new msg.RewardList { Quota = 1 }, "1D 00 00 80 3F" },
        { new msg.LeagueSubmitScoreRequest { ThemeId = 5, Bet = 100 }, "08 05 18 64" },
        { new msg.LeagueThemeListResponse { ThemeId = { 3, 7 } }, "0A 02 03 07" },
        { new msg.InboxSendRequest { TargetUids = { 1, 300 } }, "1A 03 01 AC 02" },
        { new msg.MailItem { MailTitle = new() }, "42 00" },
        { new msg.UserStatResponse { TotalBet = 5 }, "40 05" },
        { new msg.UserThemeStatsExtra { Favourite = true }, "08 01" },
        { new msg.JackpotContexts { Now = 9, JackpotContext = { [1] = new() { Level = 2 } } }, "0A 06 08 01 12 02 08 02 10 09" },
        { new dbstate.HourlyLogin { Uid = 7, Mode = 1, NextTime = 300 }, "08 07 10 01 20 AC 02" },
        { new dbstate.UserStats { Extra = new() }, "72 00" },
        { new dbstate.UserThemeStats { Extra = new() }, "7A 00" },
        { new dbstate.Passport { Extra = new() }, "4A 00" },
        { new dbstate.Quest { Step = 1 }, "80 01 01" },
        { new dbstate.PaymentNew { Extra = new() }, "82 01 00" },
        { new netutils.ErrorResponse(), "" },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void Messages_have_the_bytes_of_the_wire(IMessage message, string bytes)
    {
        Assert.Equal(bytes, Hex(message.ToByteArray()));
        Assert.Equal(message.GetType(), message.Descriptor.Parser.ParseFrom(Bytes(bytes)).GetType());
        // Written again after parsing, so a value lost or changed in reading shows up as different
        // bytes.
        Assert.Equal(bytes, Hex(message.Descriptor.Parser.ParseFrom(Bytes(bytes)).ToByteArray()));
    }

    [Fact]
    public void An_envelope_names_its_message_and_carries_it_whole()
    {
        var spin = new msg.SpinRequest { ThemeID = 1, BetInfo = new() { BetMultiplier = 10 } };
        var envelope = new netutils.RawPacket
        {
            Version = 1,
            SequenceID = 5,
            RawAny = { new netutils.RawAny { Uri = msg.SpinRequest.Descriptor.FullName, Raw = spin.ToByteString(), PassThrough = "20440.12:34:56.1234567_5" } },
        };

        byte[] bytes = envelope.ToByteArray();

        // The entry holds 17 bytes of name, 8 of message and 26 of pass-through, 51 or hex 33 in
        // all. Seven bytes come before it: two each for version and sequence, two for the tag of
        // field 20 and one for the length.
        Assert.Equal(58, bytes.Length);
        Assert.StartsWith("08 01 10 05 A2 01 33 0A 0F", Hex(bytes));
        Assert.Contains("12 06 08 01 12 02 08 0A 1A 18", Hex(bytes));
    }

    [Fact]
    public void What_a_newer_server_adds_survives_a_round_trip()
    {
        // 48 07 is field 9 with value 7, which SpinRequest does not know. The parser keeps it as
        // an unknown field, writes it back and counts it in equality, hence the NotEqual below.
        byte[] newer = Bytes("08 05 48 07");
        var parsed = msg.SpinRequest.Parser.ParseFrom(newer);

        Assert.Equal(5, parsed.ThemeID);
        Assert.Equal(newer, parsed.ToByteArray());
        Assert.NotEqual(new msg.SpinRequest { ThemeID = 5 }, parsed);
        // The same weights with a tag before each number instead of one packed block; a parser
        // must accept both forms.
        Assert.Equal([1, 2, 3], msg.TreasureChestInfo.Parser.ParseFrom(Bytes("30 01 30 02 30 03")).Weights);
    }

    /// <summary>
    /// FF can't occur in UTF-8, so decoding puts U+FFFD in its place and keeps the letters around
    /// it.
    /// </summary>
    [Fact]
    public void A_name_with_a_broken_letter_costs_only_the_letter() =>
        Assert.Equal("A\uFFFDa", msg.RenameResponse.Parser.ParseFrom(Bytes("12 03 41 FF 61")).Name);

    /// <summary>
    /// The index counts from zero over top-level messages only. Adding, removing or moving one in
    /// these files means changing the rows here.
    /// </summary>
    [Theory]
    [InlineData("msg/player.proto", 56, 17, "ShowWheelRequest")]
    [InlineData("msg/player.proto", 56, 45, "TreasureChest")]
    [InlineData("msg/lobby.proto", 33, 14, "GetRobotInfoResponse")]
    [InlineData("msg/slots_utils.proto", 52, 36, "JackpotContexts")]
    [InlineData("msg/slots.proto", 10, 4, "SpinRequest")]
    [InlineData("msg/leaderboard.proto", 24, 13, "Score")]
    public void Messages_stand_in_their_files_in_order(string file, int count, int index, string name)
    {
        var messages = Assert.Single(files, one => one.Name == file).MessageTypes;

        Assert.Equal(count, messages.Count);
        Assert.Equal(name, messages[index].Name);
    }

    [Fact]
    public void Names_of_the_schema_show_in_texts_and_namesakes_stay_apart()
    {
        Assert.Equal(51, files.Length);
        // The text form uses the name from the schema, SUL_Quest, not the C# name SulQuest.
        Assert.Equal("""{ "Location": "SUL_Quest" }""", new msg.PlayerRequest { Location = msg.SimUserLocation.SulQuest }.ToString());
        // C# puts a Types class around nested messages; the full name, which envelopes carry as
        // Uri, leaves it out.
        Assert.Equal("msg.ThemeEntryResponse.ThemeStatus", msg.ThemeEntryResponse.Types.ThemeStatus.Descriptor.FullName);
        Assert.NotEqual(msg.UserStatsExtra.Descriptor.FullName, stats.UserStatsExtra.Descriptor.FullName);
    }

    static string Hex(byte[] bytes) => BitConverter.ToString(bytes).Replace('-', ' ');

    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
