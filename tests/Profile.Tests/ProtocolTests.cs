/*
 * Holds the generated protobuf classes to a given wire format and given service names. Each row of
 * Messages pairs a message with its bytes in hexadecimal, and one test checks the pair in both
 * directions, writing and reading. The other test compares the names of services and methods,
 * since gRPC addresses a call by them. A changed field number or method name thus shows up here
 * and not first in a failing call.
 */
using Farmstead.Profile.Protocol;
using Farmstead.Profile.Protocol.Gildmoor;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;
using Lm = Farmstead.Profile.Protocol.Lm;

namespace Farmstead.Profile.Tests;

/// <summary>The service was there first: what travels is fixed to the byte.</summary>
public sealed class ProtocolTests
{
    /// <summary>
    /// Spaces only group the digits. A row needs no real content to fix a field's number: an empty
    /// nested message is still written, with a length of zero. Rows that set a number to 0 expect
    /// bytes as well, which holds only for fields that track whether they were set. The order
    /// within an initialiser does not matter, as generated code writes by field number.
    /// </summary>
    public static TheoryData<IMessage, string> Messages => new()
    {
        { new DtoIdentity { PlatformName = DtoIdentity.Types.Platform.Device, Uid = "abc" }, "1801 2203 616263" },
        { new DtoItem { Count = 5, Id = "a" }, "0A01 61 3805" },
        { new DtoItem { Id = "a", DwItem = new DtoGildmoorItem() }, "0A01 61 A20600" },
        { new DtoPagination { LastId = 0 }, "0800" },
        { new DtoGildmoorItem { UnlockedSlots = { true, false, true } }, "1203 010001" },
        { new DtoGameModeBonusData { SecondsLeft = 0 }, "1800" },
        { new DtoBaseProfile { Clan = new DtoPlayerClan(), IsDeveloper = true, CentsPayed = 1 }, "4801 9A0100 A00101" },
        { new DtoBaseProfile { Deals = new Any(), DwProfile = new DtoDwProfile(), SeasonPasses = { new DtoSeasonPassInfo() } }, "9A0600 A20600 AA0600" },
        { new DtoCreateProfileRequest { Secret = "s", AnalyticsId = "a", Identities = { new DtoIdentity() } }, "1201 61 2200 2A01 73" },
        { new DtoCreateProfileRequest { OfflineSessionsCount = -1 }, "30 FFFFFFFFFFFFFFFFFF01" },
        { new DtoItemSlotChange { DeletedIndex = 0 }, "1800" },
        { new DtoProfileMutation { Patches = { new DtoProfilePatch() }, Profile = new DtoBaseProfile(), Revision = 1 }, "0801 2200 5200" },
        { new DtoProfileNotification { LevelUp = new DtoLevelUpNotification() }, "1200" },
        { new DtoCompensationNotification { For = new DtoCompensationNotification.Types.CompensationGoods { Item = "" } }, "0A02 1200" },
        { new DtoProfileChange { Extensions = { new Any() } }, "A20600" },
        { new DtoShortProfile { FrameId = "a", OnlineInfo = new DtoPlayerOnlineInfo() }, "2A00 4A01 61" },
        { new DtoPlayerRatingState { Score = 1, IsActive = true }, "1001 3001" },
        { new DtoUnclaimedReward { Items = { "x" }, Attributes = { new DtoKeyValue() } }, "2A01 78 A20100" },
        { new DtoDwBonus { UsageCount = 0 }, "1800" },
        { new DtoLinkIdentity.Types.Response { Error = DtoLinkIdentity.Types.Error.IdentityAlreadyUsed }, "0800" },
        { new Lm.DtoShowProfile.Types.Response { Empty = new Empty() }, "0A00" },
        { new Lm.DtoGetProfileData.Types.Response { SaveDateTs = 1, Profile = new DtoBaseProfile(), Rewards = { new DtoUnclaimedReward() }, SaveVersion = 1 }, "2001 2A00 3A00 4001" },
        { new Lm.DtoDeleteAccount.Types.Request(), "" },
    };

    /// <summary>
    /// The rows are read when the test runs, not when tests are discovered, so discovery need not
    /// serialize the messages.
    /// </summary>
    [Theory]
    [MemberData(nameof(Messages), DisableDiscoveryEnumeration = true)]
    public void MessagesTravelInTheseBytes(IMessage message, string bytes)
    {
        var expected = Convert.FromHexString(bytes.Replace(" ", "", StringComparison.Ordinal));
        Assert.Equal(expected, message.ToByteArray());
        // The parser comes from the message's descriptor, so one test serves all types. Fields
        // unknown to the class are kept on reading and would make the comparison fail.
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(expected));
    }

    [Fact]
    public void ServicesAreCalledByTheseNames()
    {
        // The order of these files, and of the declarations within them, is the order expected
        // below.
        ServiceDescriptor[] services =
        [
            .. IdentityReflection.Descriptor.Services, .. ProfileReflection.Descriptor.Services,
            .. Lm.LmProfileReflection.Descriptor.Services, .. Lm.LmIdentityReflection.Descriptor.Services,
        ];
        // The shared package prefix is cut off by its length, so services of the inner package
        // keep their Lm in front. An added, missing or moved method fails just like a renamed one.
        Assert.Equal(
            [
                "IdentityService: LinkIdentity ShowProfile GetIdentities AttachIdentity CreateSecret GetProfileByIdentity UpdateAnalyticsId",
                "ProfileCreateService: CreateProfile InitProfile",
                "ProfileService: GetProfile ChangeNickname CheckNickname ChangeDisplayName GetAttributes SetAttributes GetProperties",
                "Lm.LmProfileCreateService: CreateProfile",
                "Lm.LmProfileService: GetProfileData SetSave GetSave DeleteAccount",
                "Lm.LmIdentityService: ShowProfile",
            ],
            services.Select(service => $"{service.FullName["Quorlan.Meta.Protocol.".Length..]}: {string.Join(' ', service.Methods.Select(method => method.Name))}"));
    }
}
