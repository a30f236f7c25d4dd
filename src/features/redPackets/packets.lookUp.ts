import { formatAmountAndCoin } from '@/data/assets/display';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import type { PacketKind } from '@/lib/redPackets';
import { shortenToLine } from '@/lib/text/shortenToLine';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { kindText } from './packetTexts';
import { fetchReceivedPackets, fetchSentPackets } from './queries';
import { KIND_CODES, keyOfSent, packetTime } from './RedPacket';

/** Properties by which a sent packet is found in the records. */
interface SentPacketCriteria {
  readonly coin: string;
  /** Total amount that was deducted from the account. */
  readonly taken: string;
  readonly count: number;
  readonly kind: PacketKind;
  /** Greeting, displayed to the user but not compared. */
  readonly shown?: string;
}

export async function fetchMatchingPackets(
  { coin, taken, count, kind }: SentPacketCriteria,
  time: DateRange,
) {
  const { items } = await fetchSentPackets({ coin, kind: KIND_CODES[kind] });
  return items.filter(
    (packet) =>
      isCreatedWithin(time, packetTime(packet.createTime, packet.createTimestamp)) &&
      packet.count === count &&
      toDecimalOrZero(packet.amount).eq(taken),
  );
}

export const sentPacketLookUp = defineLookUp('redPacket', {
  title: ({ taken: amount, coin, count, kind, shown }: SentPacketCriteria) =>
    titleWith(
      l10nTranslate('sending_redPacket', formatAmountAndCoin({ amount, coin })),
      kindText({ packetType: KIND_CODES[kind], packetTypeText: '' }),
      l10nTranslate('home_redpackShares', { count }),
      shortenToLine(shown),
    ),
  find: async (criteria, time) =>
    (await fetchMatchingPackets(criteria, time)).map((packet) => String(keyOfSent(packet))),
  openRecords: () => push('/redpackRecordsScreen', { initialIndex: 1 }),
});

/** Returns the user's share of a packet. There is at most one. */
export async function fetchClaimedShare(passphrase: string) {
  const { items } = await fetchReceivedPackets();
  return items.find((record) => record.passphrase === passphrase.trim());
}

interface ClaimedShareCriteria {
  readonly passphrase: string;
  /** Name of the sender. Displayed instead of the passphrase, which is secret. */
  readonly shown?: string;
}

export const claimedShareLookUp = defineLookUp('redPacketShare', {
  title: ({ shown }: ClaimedShareCriteria) =>
    titleWith(l10nTranslate('sending_packetClaim'), shown),
  /** Ignores a share that was claimed before this attempt: the user was notified of it then. */
  async find({ passphrase }, time) {
    const share = await fetchClaimedShare(passphrase);
    return (
      share !== undefined &&
      isCreatedWithin(time, packetTime(share.claimTime, share.claimTimestamp))
    );
  },
  openRecords: () => push('/redpackRecordsScreen', { initialIndex: 0 }),
});
