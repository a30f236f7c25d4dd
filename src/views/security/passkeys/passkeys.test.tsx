import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';

import { openExchange } from '@/net/http/testing/openExchange';
import { signWithPasskey } from '@/platform/passkeys';
import { virtualDevice } from '@/platform/passkeys/testing/virtualDevice';
import { currentSession, type SignedInSession, signOutLocally } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { HELD_MS, holds } from '@/ui-kit/LoadingOverlay/holds';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { frontLayers, openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { askForPasskey, makePasskey, provePasskey, signInWithPasskey } from '.';
import { readPasskeyRequest } from './readOptions';
import { fetchPasskeyRequest, validatePasskey } from './requests';
import { registerPasskey } from './testing/registerPasskey';

const DEMO = {
  accountType: 'email',
  email: 'demo@tembix.test',
  mobile: '',
  countryCode: '',
} as const;

let device: Awaited<ReturnType<typeof virtualDevice>>;
let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});

  device = await virtualDevice();
  exchange = await openExchange();
  await signInTo(exchange);
});
afterEach(() => device.remove());

test('a passkey proves who the user is, and signs them in the next time', async () => {
  await render(<OverlayHost />);
  expect(await registerPasskey(exchange)).toMatchObject({ code: '0' });
  expect(await provePasskey(null)).toMatchObject({ code: '0', data: expect.any(String) });
  expect((await makePasskey()).msg).toBe('此设备上已存在相同的凭证，无法重复注册');

  await signOutLocally(currentSession() as SignedInSession, []);
  expect(await signInWithPasskey(DEMO)).toBe('signedIn');
  expect(currentSession().user?.email).toBe(DEMO.email);
});

/** Does something when an answer has come, before the app has it. */
function onAnswer(path: string, act: () => unknown) {
  const usual = globalThis.fetch;
  const watched = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const response = await usual(...request);
    if (response.url.endsWith(path)) await act();
    return response;
  });
  onTestFinished(() => watched.mockRestore());
}

test('who leaves right after the finger isn’t signed in elsewhere', async () => {
  await render(<OverlayHost />);
  await registerPasskey(exchange);
  await signOutLocally(currentSession() as SignedInSession, []);
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  onAnswer('/appLoginConfirm', async () => {
    await expect.poll(() => holds.getState().length).toBeGreaterThan(0);
    vi.setSystemTime(Date.now() + HELD_MS);
    appBackLayer.press();
  });
  await expect(signInWithPasskey(DEMO)).rejects.toBeInstanceOf(HasGone);
  expect(currentSession().user).toBeNull();
});

test.each(['has closed the sheet', 'is on another page'])(
  'who %s when the challenge comes isn’t asked for a finger',
  async (where) => {
    await render(<OverlayHost />);
    await registerPasskey(exchange);
    const asked = vi.spyOn(navigator.credentials, 'get');
    const close = () => {
      for (const { drop } of openedOverlays.getState()) drop();
    };
    onAnswer('/getLoginValidateOption', () => {
      if (where.includes('page')) frontLayers.setState({ visit: 'chart' });
      else close();
    });
    onTestFinished(() => frontLayers.setState({ visit: '' }));
    const proof = askForPasskey(null, 'Password');
    if (where.includes('page')) {
      await expect.element(page.getByText('操作超时，请重试')).toBeVisible();
      close();
    }
    expect(await proof).toBeNull();
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(asked).not.toHaveBeenCalled();
  },
);

test('who has a passkey is asked for it also while the exchange can’t say that there is one', async () => {
  await render(<OverlayHost />);
  await registerPasskey(exchange);
  const path = '/customer/api/passkey/hasPassKeyFromToken';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 99 }] });
  expect(await askForPasskey(null, 'Password')).toEqual({ token: expect.any(String) });
});

test('without a passkey the password is next; with a used signature nobody gets in', async () => {
  expect(await signInWithPasskey(DEMO)).toBe('otherWay');
  await registerPasskey(exchange);
  const { data } = await fetchPasskeyRequest(DEMO);
  const request = readPasskeyRequest(data?.publicKeyCredentialRequestOptions);
  const assertion = await signWithPasskey(request);
  expect(await validatePasskey(assertion)).toMatchObject({ code: '0' });
  expect(await validatePasskey(assertion)).toMatchObject({ code: '10213', data: null });
});
