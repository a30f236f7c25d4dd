import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { saveAddress } from './addresses';
import { savePayee } from './payees';

let server: TestExchange;
beforeAll(async () => {
  // The streams have no browser here, and say so.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

async function proof() {
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType: 13 }, read: anything });
  const code = server.exchange().codes.open().at(-1)?.code ?? '';
  return { emailCode: code, validCodeType: 1 };
}

const address = {
  symbol: 'USDT',
  address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
  memo: '',
  remark: '',
  isTrusted: false,
};
const payee = {
  kind: 'email',
  account: 'second@tembix.test',
  dialCode: '',
  remark: '',
  isTrusted: false,
} as const;

test.each([
  ['an address', '/spot/api/addr/add_withdraw_addrV2', saveAddress.bind(null, null, address)],
  ['a user', '/spot/api/inner_address/add', savePayee.bind(null, null, payee)],
])('%s whose answer was lost is found in the list', async (_name, path, save) => {
  expect(await save({ emailCode: 'wrong', validCodeType: 1 })).not.toMatchObject({ code: '0' });
  const proven = await proof();
  beginScenario(server.exchange(), 'lost answers', { path });
  expect(await save(proven)).toMatchObject({ code: '0' });
});
