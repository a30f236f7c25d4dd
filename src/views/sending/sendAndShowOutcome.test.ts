import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { defineLookUp, startOutcomeRecovery } from '@/data/sending';
import { anything } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { secureStore } from '@/platform/secureStorage';
import { completeSignIn } from '@/session';
import { endSession } from '@/session/session';
import { signInTo } from '@/session/testing/signInTo';
import { frontLayers, openedOverlays, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { appVisibility, toastStore } from '@/ui-kit/Toast/showToast';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { sendAndShowOutcome, type Verification } from '.';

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

/** Passed to `send` by sheets that let the user correct a wrong code. */
const canAskAgain = true;

/** Returns whether there is an outcome that the app would show after a restart. */
const hasUnseenOutcome = () =>
  secureStore()
    .keys()
    .filter((name) => name.startsWith('onItsWay:'))
    .some((name) => JSON.parse(secureStore().get(name) ?? '').isOpen);

test.each([
  ['done', { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 }, 'placed'],
  ['refused', {}, 'refused'],
])(
  "doesn't mark an outcome as seen while the app isn't visible, even if the page displays it: %s",
  async (key, body, kind) => {
    appVisibility.setState({ isVisible: false });
    const outcome = await sendAndShowOutcome(
      {
        key,
        path: '/spot/api/contract/co_transfer',
        body,
        read: anything,
        lookUp: defineLookUp('test', { title: () => 'Test', find: null })(null),
      },
      { onRefused: () => {} },
    );
    expect(outcome).toMatchObject({ kind });
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(hasUnseenOutcome()).toBe(true);
    appVisibility.setState({ isVisible: true });
    await vi.waitFor(() => expect(hasUnseenOutcome()).toBe(false));
  },
);

test("doesn't mark an outcome as seen if the session ends a moment later, even if the page displays it", async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'glimpsed', path: '/spot/api/contract/co_transfer', body, read: anything };
  await sendAndShowOutcome({ ...action, lookUp }, { onPlaced: () => {} });
  await new Promise((resolve) => setTimeout(resolve, 100));
  endSession();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(hasUnseenOutcome()).toBe(true);
});

test('shows an unseen outcome only to the user who sent the action, after their next sign-in', async () => {
  startOutcomeRecovery();
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null, isSetting: true })(null);
  const action = { key: 'owned', path: '/spot/api/contract/co_transfer', body, read: anything };
  const toastText = () => toastStore.getState().toast?.text;
  await sendAndShowOutcome({ ...action, lookUp }, { placed: 'Done' });
  expect(toastText()).toBe('Done');
  endSession();
  expect(toastText()).toBe('Done');
  await completeSignIn(server.signIn('10000002'));
  expect(toastText()).toBeUndefined();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect([toastText(), hasUnseenOutcome()]).toEqual([undefined, true]);
  await completeSignIn(server.signIn());
  await vi.waitFor(() => expect(toastText()).toBe('Test：已完成。'));
});

test('keeps the message that nothing new was sent when the outcome of the first action arrives', async () => {
  toastStore.setState({ toast: null, unread: [] });
  server.exchange().conditions.latency = 900;
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'twice', path: '/spot/api/contract/co_transfer', body, read: anything };
  const first = sendAndShowOutcome({ ...action, lookUp }, { placed: 'Done' });
  await new Promise((resolve) => setTimeout(resolve, 600));
  expect(await sendAndShowOutcome({ ...action, lookUp })).toEqual({ kind: 'busy' });
  await first;
  const { unread, toast } = toastStore.getState();
  expect([...unread, toast].map((message) => message?.text)).toEqual([
    'Test 仍在确认中，本次操作未提交',
    'Done',
  ]);
});

test('names the action if the user has moved to another page', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'left', path: '/spot/api/contract/co_transfer', body, read: anything };
  const outcome = sendAndShowOutcome({ ...action, lookUp }, { placed: 'Done' });
  frontLayers.setState({ visit: 'elsewhere' });
  await outcome;
  expect(toastStore.getState().toast?.text).toBe('Test：Done');
});

test('shows a message if the user has left the page that would display the outcome', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { path: '/spot/api/contract/co_transfer', body, read: anything, lookUp };
  toastStore.setState({ toast: null });
  await sendAndShowOutcome({ ...action, key: 'shown' });
  expect(toastStore.getState().toast).toBeNull();
  const outcome = sendAndShowOutcome({ ...action, key: 'not seen' });
  frontLayers.setState({ visit: 'somewhere else' });
  await outcome;
  expect(toastStore.getState().toast?.text).toMatch(/^Test：/);
});

test('reports the success of an automatic action only after the message that it is being checked', async () => {
  const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { path: '/spot/api/contract/co_transfer', body, read: anything, lookUp };
  toastStore.setState({ toast: null });
  await sendAndShowOutcome({ ...action, key: 'quick', isTap: false, pause: 1 });
  expect(toastStore.getState().toast).toBeNull();
  server.exchange().conditions.latency = 3300;
  const outcome = sendAndShowOutcome({ ...action, key: 'slow', isTap: false, pause: 1 });
  await vi.waitFor(() => expect(toastStore.getState().toast?.text).toBe('正在确认：Test'), 4000);
  await outcome;
  expect(toastStore.getState().toast?.text).toBe('Test：已完成。');
});

test('shows a result that differs from the request without a check mark, and in a dialog if the action was verified', async () => {
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const body = { side: 'BUY', price: '60000', volume: '0.01', symbol: 'BTCUSDT', type: '1' };
  const action = { path: '/spot/api/order/create', body, read: anything, lookUp };
  const deviationText = () => 'Not all of it';
  await sendAndShowOutcome({ ...action, key: 'otherwise', deviationText }, { placed: 'Done' });
  expect(toastStore.getState().toast).toMatchObject({ text: deviationText(), kind: 'info' });
  void sendAndShowOutcome({
    ...action,
    key: 'verified',
    deviationText,
    verification: (send) => send({}),
  });
  await vi.waitFor(() => expect(openedOverlays.getState()).toHaveLength(1));
  for (const { remove } of openedOverlays.getState()) remove();
});

test.each([
  ['in the sheet for codes while it is open', true, undefined],
  ['in a dialog with the name of the action if no sheet is open', false, 'Test'],
])('reports a wrong code %s', async (key, isSheetOpen, title) => {
  const verification: Verification = async (send) => {
    expect(await send({}, isSheetOpen)).toMatchObject({ isDone: title !== undefined });
  };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key, path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  void sendAndShowOutcome({ ...action, lookUp, verification });
  const overlayCount = () => openedOverlays.getState().length;
  if (title) await vi.waitFor(() => expect(overlayCount()).toBe(1));
  else await new Promise((resolve) => setTimeout(resolve, 200));
  expect(overlayCount()).toBe(title ? 1 : 0);
  for (const { remove } of openedOverlays.getState()) remove();
});

test('keeps the sheet for codes open if there is no network, even if `isFinal` returns true', async () => {
  const unsent = Object.assign(new TypeError('no connection'), { wasNeverSent: true });
  const fetchMock = vi.spyOn(globalThis, 'fetch').mockRejectedValue(unsent);
  const verification: Verification = async (send) => {
    expect(await send({}, canAskAgain)).toEqual({ isDone: false, message: '网络请求失败' });
  };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = {
    key: 'offline',
    path: '/spot/api/any',
    body: {},
    read: anything,
    lookUp,
    verification,
  };
  await sendAndShowOutcome(action, { isFinal: () => true });
  fetchMock.mockRestore();
  expect.assertions(1);
});

test("doesn't show a delayed message to a user who signs in meanwhile", async () => {
  await import('@/ui-kit/ConfirmDialog/ConfirmDialog');
  openOverlayCount.setState(1, true);
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'waits', path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  const verification: Verification = (send) => {
    const sent = send({});
    frontLayers.setState({ visit: 'another' });
    return sent;
  };
  expect(await sendAndShowOutcome({ ...action, lookUp, verification })).toMatchObject({
    kind: 'refused',
  });
  await signInTo(server, '10000002');
  openOverlayCount.setState(0, true);
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(openedOverlays.getState()).toEqual([]);
  expect(hasUnseenOutcome()).toBe(true);
});

test.each(['the sheet for codes', 'the page'])(
  'sends nothing and shows a message if the user leaves %s while `checkBeforeSending` runs',
  async (leftPlace) => {
    toastStore.setState({ toast: null });
    const leave = () => {
      if (leftPlace === 'the page') frontLayers.setState({ visit: leftPlace });
      for (const { remove } of openedOverlays.getState()) remove();
    };
    const verification: Verification = (send) => {
      if (leftPlace !== 'the page') void openOverlay(() => null);
      return send({}, leftPlace !== 'the page');
    };
    const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
    const body = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
    const action = { key: leftPlace, path: '/spot/api/contract/co_transfer', body, read: anything };
    const checkBeforeSending = async () => {
      leave();
      return true;
    };
    expect(
      await sendAndShowOutcome({ ...action, lookUp, checkBeforeSending, verification }),
    ).toBeNull();
    expect(toastStore.getState().toast?.text).toBe('Test：未提交');
  },
);

test('ends the verification of an action that may be repeated when the response is late, and reports the refusal later', async () => {
  server.exchange().conditions.latency = 3300;
  const onRefused = vi.fn();
  const askAgain = vi.fn();
  const verification: Verification = async (send) => {
    const { isDone } = await send({});
    if (!isDone) askAgain();
    expect(onRefused).not.toHaveBeenCalled();
  };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'late', path: '/spot/api/contract/co_transfer', body: {}, read: anything };
  await sendAndShowOutcome({ ...action, lookUp, mayRepeat: true, verification }, { onRefused });
  expect(onRefused).toHaveBeenCalledOnce();
  expect(askAgain).not.toHaveBeenCalled();
});

test('shows no message about a corrected code just because the refusal of the first one was late', async () => {
  const transfer = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 };
  const verification: Verification = async (send) => {
    server.exchange().conditions.latency = 3300;
    expect(await send({}, canAskAgain)).toMatchObject({ isDone: false });
    // “Checking: …” disappears with the response.
    expect(toastStore.getState().toast).toBeNull();
    server.exchange().conditions.latency = 0;
    expect(await send(transfer, canAskAgain)).toMatchObject({ isDone: true });
  };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = { key: 'retyped', path: '/spot/api/contract/co_transfer', read: anything };
  const outcome = await sendAndShowOutcome({
    ...action,
    body: {},
    lookUp,
    verification,
  });
  expect(outcome).toMatchObject({ kind: 'placed' });
  expect(toastStore.getState().toast).toBeNull();
});

test('sends nothing if the user moves to another page while their verification is being checked', async () => {
  toastStore.setState({ toast: null });
  const fetchMock = vi.spyOn(globalThis, 'fetch');
  const verification: Verification = (send) => {
    frontLayers.setState({ visit: 'a notification' });
    return send({ token: '1' });
  };
  const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
  const action = {
    key: 'verified',
    path: '/spot/api/contract/co_transfer',
    body: {},
    read: anything,
  };
  expect(await sendAndShowOutcome({ ...action, lookUp, verification })).toBeNull();
  expect(fetchMock).not.toHaveBeenCalled();
  fetchMock.mockRestore();
  expect(toastStore.getState().toast?.text).toBe('Test：未提交');
});

test.each([
  ['a general message', {}, '未知错误'],
  ['the message of the page', { refused: 'No network' }, 'No network'],
])(
  'shows %s if the exchange refuses without a reason, with and without verification',
  async (key, messages, expectedText) => {
    const respond = () => Promise.resolve(new Response('{"code":"9"}'));
    const fetchMock = vi.spyOn(globalThis, 'fetch').mockImplementation(respond);
    const lookUp = defineLookUp('test', { title: () => 'Test', find: null })(null);
    const action = { key, path: '/spot/api/any', body: {}, read: anything, lookUp };
    await sendAndShowOutcome(action, messages);
    expect(toastStore.getState().toast?.text).toBe(expectedText);
    const verification: Verification = async (send) => {
      expect(await send({}, canAskAgain)).toEqual({ isDone: false, message: expectedText });
    };
    await sendAndShowOutcome({ ...action, key: `${key} verified`, verification }, messages);
    fetchMock.mockRestore();
    expect.assertions(2);
  },
);
