import { expect, test } from 'vitest';
import { packetTime, readReceivedPacket, readSentPacket, stateOf } from './RedPacket';

const NOW = 1_767_000_000_000;
const HOUR = 3_600_000;

test.each([
  ['milliseconds', 1],
  ['seconds', 1000],
])(
  'reads the times of a packet in %s, and shows it as expired when its time is over',
  (_, unit) => {
    const sent = { createTimestamp: NOW / unit, expireTimestamp: (NOW + HOUR) / unit, count: 3 };
    const packet = readSentPacket({ ...sent, refundTimestamp: 0 }, 1);
    expect([NOW, NOW + HOUR].map((current) => stateOf(packet, current))).toEqual([
      'inProgress',
      'expired',
    ]);
    expect(packetTime('', packet.createTimestamp)).toBe(NOW);
  },
);

test('reads a missing amount as 0, and an unreadable one as null', () => {
  const amounts = (sent: object) => {
    const { amount, claimDetails } = readSentPacket({ ...sent, claimDetails: [sent] }, 1);
    return [amount, claimDetails[0]?.amount, readReceivedPacket(sent, 1).amount];
  };
  expect(amounts({ coinSymbol: 'USDT' })).toEqual(['0', '0', '0']);
  expect(amounts({ amount: 'much' })).toEqual([null, null, null]);
});
