import { afterEach, beforeEach, expect, test } from 'vitest';
import { text } from '@/lib/read';
import { keepAnswer } from '@/platform/storage';
import { provideSession, sessionPort } from './ports';
import { post } from './request';
import { connectTo } from './testing/connectTo';
import { sendJson, startHost } from './testing/startHost';

/** What the host answers, by the "tab" that it is asked for; null when it doesn't. */
let reply: ((tab: string) => { code: unknown; data: string } | null) | null;
let host: Awaited<ReturnType<typeof startHost>>;

beforeEach(async () => {
  host = await startHost((response, { body }) => {
    const envelope = reply?.(JSON.parse(body).tab);
    if (envelope) sendJson(response, envelope);
    else sendJson(response, {}, 503);
  });
  await connectTo(host);
});
afterEach(() => host.close());

const ask = (tab: string, keep: 'device' | 'account' = 'device') =>
  post('/spot/api/home', { body: { tab }, read: text, keep });

function signInAs(uid: string) {
  const session = { token: uid, uid, sessionGeneration: 1, credentialGeneration: 1 };
  provideSession({ ...sessionPort(), current: () => session });
}

test('the last good answer stands in while the exchange is in trouble', async () => {
  reply = (tab) => ({ code: 200, data: `${tab} 1` });
  expect(await ask('spot')).toMatchObject({ data: 'spot 1', fromCache: false });
  await ask('futures');
  reply = () => ({ code: '500', data: 'worse' });
  expect(await ask('spot')).toMatchObject({ code: '500', fromCache: false });

  reply = null;
  expect(await ask('spot')).toMatchObject({ code: '200', data: 'spot 1', fromCache: true });
  expect(await ask('futures')).toMatchObject({ data: 'futures 1' });
  expect(await ask('options')).toMatchObject({ code: '503', data: null });
  await host.close();
  expect(await ask('spot')).toMatchObject({ data: 'spot 1', fromCache: true });
});

test("one user's answer is never another's", async () => {
  signInAs('alice');
  reply = () => ({ code: '0', data: 'invited by alice' });
  await ask('home', 'account');
  reply = null;
  signInAs('bob');
  expect(await ask('home', 'account')).toMatchObject({ code: '503' });
  signInAs('alice');
  expect(await ask('home', 'account')).toMatchObject({ data: 'invited by alice' });
});

test("what an earlier version has kept and this one can't read counts as none", async () => {
  const key = `POST_http://api.localhost:${host.port}/spot/api/home_{"tab":"spot"}`;
  reply = null;
  await keepAnswer(key, { code: '0', data: 'good' });
  expect(await ask('spot')).toMatchObject({ data: 'good', fromCache: true });
  await keepAnswer(key, { code: '0', data: 5 });
  expect(await ask('spot')).toMatchObject({ code: '503', fromCache: false });
});
