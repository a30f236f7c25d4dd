import { shownSum } from '@/data/assets/display';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import type { PacketKind } from '@/lib/redPackets';
import { briefly } from '@/lib/text/briefly';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { kindText } from './packetTexts';
import { fetchReceived, fetchSent } from './queries';
import { KIND_CODES, keyOfSent, packetTime } from './RedPacket';

/** Records tell no more than this. */
interface Sent {
  readonly coin: string;
  /** What left the account. */
  readonly taken: string;
  readonly count: number;
  readonly kind: PacketKind;
  /** What the user writes to the others. */
  readonly shown?: string;
}

export async function packetsLike({ coin, taken, count, kind }: Sent, time: DateRange) {
  const { items } = await fetchSent({ coin, kind: KIND_CODES[kind] });
  return items.filter(
    (packet) =>
      isMadeIn(time, packetTime(packet.createTime, packet.createTimestamp)) &&
      packet.count === count &&
      toDecimalOrZero(packet.amount).eq(taken),
  );
}

export const findSentPacket = lookUp('redPacket', {
  title: ({ taken: amount, coin, count, kind, shown }: Sent) =>
    titleWith(
      l10nTranslate('sending_redPacket', shownSum({ amount, coin })),
      kindText({ packetType: KIND_CODES[kind], packetTypeText: '' }),
      l10nTranslate('home_redpackShares', { count }),
      briefly(shown),
    ),
  find: async (sent, time) =>
    (await packetsLike(sent, time)).map((packet) => String(keyOfSent(packet))),
  openRecords: () => push('/redpackRecordsScreen', { initialIndex: 1 }),
});

/** Nobody has more than one share of a packet. */
export async function shareOf(passphrase: string) {
  const { items } = await fetchReceived();
  return items.find((record) => record.passphrase === passphrase.trim());
}

interface Claimed {
  readonly passphrase: string;
  /** Whose it is: the passphrase is nobody else's business. */
  readonly shown?: string;
}

export const findShare = lookUp('redPacketShare', {
  title: ({ shown }: Claimed) => titleWith(l10nTranslate('sending_packetClaim'), shown),
  /** One from before the tap was told before, too. */
  async find({ passphrase }, time) {
    const share = await shareOf(passphrase);
    return share !== undefined && isMadeIn(time, packetTime(share.claimTime, share.claimTimestamp));
  },
  openRecords: () => push('/redpackRecordsScreen', { initialIndex: 0 }),
});
