import { expect, test } from 'vitest';
import { packetTime, readSentPacket, stateOf } from './RedPacket';

const NOW = 1_767_000_000_000;
const HOUR = 3_600_000;

test.each([
  ['milliseconds', 1],
  ['seconds', 1000],
])('a packet whose times come in %s runs until it expires', (_, unit) => {
  const sent = { createTimestamp: NOW / unit, expireTimestamp: (NOW + HOUR) / unit, count: 3 };
  const packet = readSentPacket({ ...sent, refundTimestamp: 0 }, 1);
  expect([NOW, NOW + HOUR].map((now) => stateOf(packet, now))).toEqual(['inProgress', 'expired']);
  expect(packetTime('', packet.createTimestamp)).toBe(NOW);
});
