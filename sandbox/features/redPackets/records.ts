import { integerField, optionalText } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import { sumOf, ZERO } from '../../ledger/sumOf';
import { KIND_CODES } from './createPacket';
import { expiryOf, packetsOf, type RedPacket } from './RedPacket';

const timeText = (time: number) => new Date(time).toISOString();

/** Returns 0 for an open packet, 1 if all shares are claimed, and 2 if it has expired. */
function statusOf(packet: RedPacket, now: number): number {
  if (packet.claims.length === packet.count) return 1;
  return expiryOf(packet) <= now ? 2 : 0;
}

const sentRecord = (packet: RedPacket, { exchange, account }: SignedInCall) => ({
  packetId: packet.id,
  passphrase: packet.passphrase,
  coinSymbol: packet.coin,
  amount: packet.amount.toString(),
  claimedAmount: sumOf(packet.claims, ({ amount }) => amount).toString(),
  refundedAmount: (packet.refund?.amount ?? ZERO).toString(),
  count: packet.count,
  claimedCount: packet.claims.length,
  packetType: KIND_CODES[packet.kind],
  packetTypeText: '',
  status: statusOf(packet, exchange.now()),
  statusText: '',
  createTime: timeText(packet.time),
  createTimestamp: packet.time,
  expireTime: timeText(expiryOf(packet)),
  expireTimestamp: expiryOf(packet),
  refundTime: packet.refund ? timeText(packet.refund.time) : '',
  refundTimestamp: packet.refund?.time ?? 0,
  greeting: packet.greeting,
  claimDetails: packet.claims.map((claim) => ({
    uid: Number(claim.account.uid),
    nickname: claim.account.nickName,
    receiverIsSelf: claim.account === account,
    amount: claim.amount.toString(),
    claimTime: timeText(claim.time),
    claimTimestamp: claim.time,
  })),
});

const receivedRecords = (packets: readonly RedPacket[], { account }: SignedInCall) =>
  packets
    .flatMap(({ claims, ...packet }) =>
      claims
        .filter((claim) => claim.account === account)
        .map((claim) => ({
          passphrase: packet.passphrase,
          senderName: packet.sender.nickName,
          senderIsSelf: packet.sender === account,
          coinSymbol: packet.coin,
          amount: claim.amount.toString(),
          claimTime: timeText(claim.time),
          claimTimestamp: claim.time,
        })),
    )
    .sort((one, other) => other.claimTimestamp - one.claimTimestamp);

/**
 * Returns the red packets that the user has sent, and the shares that they have claimed. The
 * filters for coin and type apply only to the sent red packets.
 */
export function packetRecords(call: SignedInCall) {
  const { exchange, account, body } = call;
  const page = readPage(body);
  const coin = optionalText(body, 'coinSymbol');
  const kind = integerField(body, 'packetType', 0);
  const all = [...packetsOf(exchange).byPassphrase.values()];
  const sentPackets = all
    .filter((packet) => packet.sender === account)
    .filter((packet) => !coin || packet.coin === coin)
    .filter((packet) => !kind || KIND_CODES[packet.kind] === kind)
    .sort((one, other) => other.time - one.time);
  const claimed = receivedRecords(all, call);
  const requestedType = optionalText(body, 'recordType');
  const pageOfType = <T>(records: readonly T[], type: string) =>
    requestedType === null || requestedType === type ? page.of(records) : [];
  return {
    receiveCount: claimed.length,
    sendCount: sentPackets.length,
    receiveRecords: pageOfType(claimed, 'receive'),
    sendRecords: pageOfType(sentPackets, 'send').map((packet) => sentRecord(packet, call)),
  };
}
