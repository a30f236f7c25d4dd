import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { findSentPacket, findShare } from './packets.lookUp';

let server: TestExchange;
beforeAll(async () => {
  vi.spyOn(console, 'debug').mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const TAP = Date.parse('2026-05-20T08:30:00Z');
const time = { start: new Date(TAP), end: new Date(TAP + 60_000) };

test.each([
  ['stamp', { createTimestamp: TAP + 5000, claimTimestamp: TAP + 5000 }, true],
  ['text', { createTime: '2026-05-20T08:30:05Z', claimTime: '2026-05-20T08:30:05Z' }, true],
  ['text of another day', { createTime: '2026-05-19', claimTime: '2026-05-19' }, false],
  ['nothing', {}, false],
])('a packet and a share are found again by their time: %s', async (_, said, isFound) => {
  const sendRecords = [{ packetId: '7', coinSymbol: 'USDT', amount: '10', count: 2, ...said }];
  const receiveRecords = [{ passphrase: 'LUCKY', coinSymbol: 'USDT', amount: '5', ...said }];
  const data = { sendCount: 1, receiveCount: 1, sendRecords, receiveRecords };
  const answers = [{ path: '/spot/api/red_packet/records', code: '0', data, times: 2 }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  const sent = findSentPacket({ coin: 'USDT', taken: '10', count: 2, kind: 'lucky' });
  expect(await sent.find?.(time)).toEqual(isFound ? ['7'] : []);
  expect(await findShare({ passphrase: 'LUCKY' }).find?.(time)).toBe(isFound);
});
