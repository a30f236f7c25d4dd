import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lookUp, resumeSending } from '@/data/sending';
import { anything } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { secureStore } from '@/platform/secureStorage';
import { completeSignIn } from '@/session';
import { endSession } from '@/session/session';
import { signInTo } from '@/session/testing/signInTo';
import { frontLayers, openedOverlays, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { openOverlays } from '@/ui-kit/overlays/openOverlays';
import { sight, toastStore } from '@/ui-kit/Toast/showToast';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { type Proof, sendAndTell } from '.';

let server: TestExchange;

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterEach(() => server.close());

/** Whether the app would tell it after a restart. */
const isUntold = () =>
  secureStore()
    .keys()
    .filter((name) => name.startsWith('onItsWay:'))
    .some((name) => JSON.parse(secureStore().get(name) ?? '').isOpen);

test.each([
  ['done', { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 }, 'placed'],
  ['refused', {}, 'refused'],
])(
  'what a screen shows by itself, %s, isn’t over while nobody can look',
  async (key, body, kind) => {
    sight.setState({ isFree: false });
    const outcome = await sendAndTell(
      {
        key,
        path: '/spot/api/contract/co_transfer',
        body,
        read: anything,
        find: lookUp('test', { title: () => 'Test', find: null })(null),
      },
      { onRefused: () => {} },
    );
    expect(outcome).toMatchObject({ kind });
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(isUntold()).toBe(true);
    sight.setState({ isFree: true });
    await vi.waitFor(() => expect(isUntold()).toBe(false));
  },
);

test('what a screen shows by itself isn’t over if its user has to sign in again a moment later', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'glimpsed', path: '/spot/api/contract/co_transfer', body, read: anything };
  await sendAndTell({ ...action, find }, { onPlaced: () => {} });
  await new Promise((resolve) => setTimeout(resolve, 100));
  endSession();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(isUntold()).toBe(true);
});

test('what one user has yet to read nobody else does, and he hears of it when he is back', async () => {
  resumeSending();
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null, isSetting: true })(null);
  const action = { key: 'owned', path: '/spot/api/contract/co_transfer', body, read: anything };
  const told = () => toastStore.getState().toast?.text;
  await sendAndTell({ ...action, find }, { placed: 'Done' });
  expect(told()).toBe('Done');
  endSession();
  expect(told()).toBe('Done');
  await completeSignIn(server.signIn('10000002'));
  expect(told()).toBeUndefined();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect([told(), isUntold()]).toEqual([undefined, true]);
  await completeSignIn(server.signIn());
  await vi.waitFor(() => expect(told()).toBe('Test：已完成。'));
});

test('that nothing new was sent isn’t hidden by the answer to the one before', async () => {
  toastStore.setState({ toast: null, unread: [] });
  server.exchange().conditions.latency = 900;
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'twice', path: '/spot/api/contract/co_transfer', body, read: anything };
  const first = sendAndTell({ ...action, find }, { placed: 'Done' });
  await new Promise((resolve) => setTimeout(resolve, 600));
  expect(await sendAndTell({ ...action, find })).toEqual({ kind: 'busy' });
  await first;
  const { unread, toast } = toastStore.getState();
  expect([...unread, toast].map((one) => one?.text)).toEqual([
    'Test 仍在确认中，本次操作未提交',
    'Done',
  ]);
});

test('who has gone on to another page is told what it is about', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'left', path: '/spot/api/contract/co_transfer', body, read: anything };
  const outcome = sendAndTell({ ...action, find }, { placed: 'Done' });
  frontLayers.setState({ visit: 'elsewhere' });
  await outcome;
  expect(toastStore.getState().toast?.text).toBe('Test：Done');
});

test('what a screen shows by itself is told to who has left it', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { path: '/spot/api/contract/co_transfer', body, read: anything, find };
  toastStore.setState({ toast: null });
  await sendAndTell({ ...action, key: 'shown' });
  expect(toastStore.getState().toast).toBeNull();
  const outcome = sendAndTell({ ...action, key: 'not seen' });
  frontLayers.setState({ visit: 'somewhere else' });
  await outcome;
  expect(toastStore.getState().toast?.text).toMatch(/^Test：/);
});

test('what leaves by itself is told as done to nobody but who was told that it is being checked', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { path: '/spot/api/contract/co_transfer', body, read: anything, find };
  toastStore.setState({ toast: null });
  await sendAndTell({ ...action, key: 'quick', isTap: false, pause: 1 });
  expect(toastStore.getState().toast).toBeNull();
  server.exchange().conditions.latency = 3300;
  const outcome = sendAndTell({ ...action, key: 'slow', isTap: false, pause: 1 });
  await vi.waitFor(() => expect(toastStore.getState().toast?.text).toBe('正在确认：Test'), 4000);
  await outcome;
  expect(toastStore.getState().toast?.text).toBe('Test：已完成。');
});

test('what came of it otherwise has no check mark, and stays until it is read where it was proved', async () => {
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const body = { side: 'BUY', price: '60000', volume: '0.01', symbol: 'BTCUSDT', type: '1' };
  const action = { path: '/spot/api/order/create', body, read: anything, find };
  const instead = () => 'Not all of it';
  await sendAndTell({ ...action, key: 'otherwise', instead }, { placed: 'Done' });
  expect(toastStore.getState().toast).toMatchObject({ text: instead(), kind: 'info' });
  void sendAndTell({ ...action, key: 'proved', instead, proof: (send) => send({}) });
  await vi.waitFor(() => expect(openedOverlays.getState()).toHaveLength(1));
  for (const { drop } of openedOverlays.getState()) drop();
});

test.each([
  ['in its sheet, where that can ask again', true, undefined],
  ['by name, where no sheet asks', false, 'Test'],
])('what is wrong with a proof is told %s', async (key, canAskAgain, title) => {
  const proof: Proof = async (send) => {
    expect(await send({}, canAskAgain)).toMatchObject({ isDone: title !== undefined });
  };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key, path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  void sendAndTell({ ...action, find, proof });
  const shown = () => openedOverlays.getState().length;
  if (title) await vi.waitFor(() => expect(shown()).toBe(1));
  else await new Promise((resolve) => setTimeout(resolve, 200));
  expect(shown()).toBe(title ? 1 : 0);
  for (const { drop } of openedOverlays.getState()) drop();
});

test('without a network the sheet for codes stays for another try, whatever else may be wrong by then', async () => {
  const unsent = Object.assign(new TypeError('no connection'), { neverLeft: true });
  const fetching = vi.spyOn(globalThis, 'fetch').mockRejectedValue(unsent);
  const proof: Proof = async (send) => {
    expect(await send({}, true)).toEqual({ isDone: false, message: '网络请求失败' });
  };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'offline', path: '/spot/api/any', body: {}, read: anything, find, proof };
  await sendAndTell(action, { isFinal: () => true });
  fetching.mockRestore();
  expect.assertions(1);
});

test('what waits for its turn isn’t told to whoever signs in meanwhile', async () => {
  await import('@/ui-kit/ConfirmDialog/ConfirmDialog');
  openOverlays.setState(1, true);
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'waits', path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  const proof: Proof = (send) => {
    const sent = send({});
    frontLayers.setState({ visit: 'another' });
    return sent;
  };
  expect(await sendAndTell({ ...action, find, proof })).toMatchObject({ kind: 'refused' });
  await signInTo(server, '10000002');
  openOverlays.setState(0, true);
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(openedOverlays.getState()).toEqual([]);
  expect(isUntold()).toBe(true);
});

test.each(['his sheet for codes', 'the page'])(
  'who has left %s before it could leave has sent nothing, and hears that',
  async (left) => {
    toastStore.setState({ toast: null });
    const leave = () => {
      if (left === 'the page') frontLayers.setState({ visit: left });
      for (const { drop } of openedOverlays.getState()) drop();
    };
    const proof: Proof = (send) => {
      if (left !== 'the page') void openOverlay(() => null);
      return send({}, left !== 'the page');
    };
    const find = lookUp('test', { title: () => 'Test', find: null })(null);
    const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
    const action = { key: left, path: '/spot/api/contract/co_transfer', body, read: anything };
    const mayLeave = async () => {
      leave();
      return true;
    };
    expect(await sendAndTell({ ...action, find, mayLeave, proof })).toBeNull();
    expect(toastStore.getState().toast?.text).toBe('Test：未提交');
  },
);

test('who proves himself for what may go again can do so when the answer is late, and hears it then', async () => {
  server.exchange().conditions.latency = 3300;
  const onRefused = vi.fn();
  const isAskedAgain = vi.fn();
  const proof: Proof = async (send) => {
    const { isDone } = await send({});
    if (!isDone) isAskedAgain();
    expect(onRefused).not.toHaveBeenCalled();
  };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'late', path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  await sendAndTell({ ...action, find, mayRepeat: true, proof }, { onRefused });
  expect(onRefused).toHaveBeenCalledOnce();
  expect(isAskedAgain).not.toHaveBeenCalled();
});

test('after a code that was refused late nothing is said of the right one that a screen shows by itself', async () => {
  const transfer = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const proof: Proof = async (send) => {
    server.exchange().conditions.latency = 3300;
    expect(await send({}, true)).toMatchObject({ isDone: false });
    // “Checking: …” goes with the answer.
    expect(toastStore.getState().toast).toBeNull();
    server.exchange().conditions.latency = 0;
    expect(await send(transfer, true)).toMatchObject({ isDone: true });
  };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'retyped', path: '/spot/api/contract/co_transfer', read: anything };
  const outcome = await sendAndTell({ ...action, body: {}, find, proof });
  expect(outcome).toMatchObject({ kind: 'placed' });
  expect(toastStore.getState().toast).toBeNull();
});

test('who has gone on to another page while his proof was looked at sends nothing from there', async () => {
  toastStore.setState({ toast: null });
  const fetching = vi.spyOn(globalThis, 'fetch');
  const proof: Proof = (send) => {
    frontLayers.setState({ visit: 'a notification' });
    return send({ token: '1' });
  };
  const find = lookUp('test', { title: () => 'Test', find: null })(null);
  const action = {
    key: 'proven',
    path: '/spot/api/contract/co_transfer',
    body: {},
    read: anything,
  };
  expect(await sendAndTell({ ...action, find, proof })).toBeNull();
  expect(fetching).not.toHaveBeenCalled();
  fetching.mockRestore();
  expect(toastStore.getState().toast?.text).toBe('Test：未提交');
});

test.each([
  ['something went wrong', {}, '未知错误'],
  ['what the screen has for it', { refused: 'No network' }, 'No network'],
])(
  'of a refusal without a reason the user hears %s, also where he proves himself',
  async (key, words, told) => {
    const answer = () => Promise.resolve(new Response('{"code":"9"}'));
    const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(answer);
    const find = lookUp('test', { title: () => 'Test', find: null })(null);
    const action = { key, path: '/spot/api/any', body: {}, read: anything, find };
    await sendAndTell(action, words);
    expect(toastStore.getState().toast?.text).toBe(told);
    const proof: Proof = async (send) => {
      expect(await send({}, true)).toEqual({ isDone: false, message: told });
    };
    await sendAndTell({ ...action, key: `${key} proven`, proof }, words);
    fetching.mockRestore();
    expect.assertions(2);
  },
);
