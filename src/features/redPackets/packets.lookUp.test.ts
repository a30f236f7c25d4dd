import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { claimedShareLookUp, sentPacketLookUp } from './packets.lookUp';

let server: TestExchange;
beforeAll(async () => {
  vi.spyOn(console, 'debug').mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const SENT_AT = Date.parse('2026-05-20T08:30:00Z');
const time = { start: new Date(SENT_AT), end: new Date(SENT_AT + 60_000) };

test.each([
  [
    'a timestamp matches',
    { createTimestamp: SENT_AT + 5000, claimTimestamp: SENT_AT + 5000 },
    true,
  ],
  [
    'a date as text matches',
    { createTime: '2026-05-20T08:30:05Z', claimTime: '2026-05-20T08:30:05Z' },
    true,
  ],
  ['another date does not match', { createTime: '2026-05-19', claimTime: '2026-05-19' }, false],
  ['a missing time does not match', {}, false],
])('matches the records of a packet and a share by their time: %s', async (_, times, isFound) => {
  const sendRecords = [{ packetId: '7', coinSymbol: 'USDT', amount: '10', count: 2, ...times }];
  const receiveRecords = [{ passphrase: 'LUCKY', coinSymbol: 'USDT', amount: '5', ...times }];
  const data = { sendCount: 1, receiveCount: 1, sendRecords, receiveRecords };
  const responses = [{ path: '/spot/api/red_packet/records', code: '0', data, times: 2 }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const sent = sentPacketLookUp({ coin: 'USDT', taken: '10', count: 2, kind: 'lucky' });
  expect(await sent.find?.(time)).toEqual(isFound ? ['7'] : []);
  expect(await claimedShareLookUp({ passphrase: 'LUCKY' }).find?.(time)).toBe(isFound);
});
