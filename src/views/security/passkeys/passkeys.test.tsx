import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';

import { openExchange } from '@/net/http/testing/openExchange';
import { signWithPasskey } from '@/platform/passkeys';
import { installVirtualAuthenticator } from '@/platform/passkeys/testing/installVirtualAuthenticator';
import { currentSession, type SignedInSession, signOutLocally } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { LATE_AFTER_MS, pageBlocks } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { frontLayers, openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { askForPasskey, createPasskeyCredential, signInWithPasskey, verifyWithPasskey } from '.';
import { readPasskeyRequest } from './readOptions';
import { fetchPasskeyRequestOptions, validatePasskey } from './requests';
import { registerPasskey } from './testing/registerPasskey';

const DEMO_ACCOUNT = {
  accountType: 'email',
  email: 'demo@tembix.test',
  mobile: '',
  countryCode: '',
} as const;

let device: Awaited<ReturnType<typeof installVirtualAuthenticator>>;
let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});

  device = await installVirtualAuthenticator();
  exchange = await openExchange();
  await signInTo(exchange);
});
afterEach(() => device.remove());

test('verifies the user with a passkey, and signs them in with it the next time', async () => {
  await render(<OverlayHost />);
  expect(await registerPasskey(exchange)).toMatchObject({ code: '0' });
  expect(await verifyWithPasskey(null)).toMatchObject({ code: '0', data: expect.any(String) });
  expect((await createPasskeyCredential()).msg).toBe('此设备上已存在相同的凭证，无法重复注册');

  await signOutLocally(currentSession() as SignedInSession, []);
  expect(await signInWithPasskey(DEMO_ACCOUNT)).toBe('signedIn');
  expect(currentSession().user?.email).toBe(DEMO_ACCOUNT.email);
});

/** Runs `act` when a response has arrived, before the app receives it. */
function onResponse(path: string, act: () => unknown) {
  const originalFetch = globalThis.fetch;
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const response = await originalFetch(...request);
    if (response.url.endsWith(path)) await act();
    return response;
  });
  onTestFinished(() => fetchSpy.mockRestore());
}

test("doesn't sign the user in if they leave the page right after confirming with their passkey", async () => {
  await render(<OverlayHost />);
  await registerPasskey(exchange);
  await signOutLocally(currentSession() as SignedInSession, []);
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  onResponse('/appLoginConfirm', async () => {
    await expect.poll(() => pageBlocks.getState().length).toBeGreaterThan(0);
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    appBackLayer.pressBack();
  });
  await expect(signInWithPasskey(DEMO_ACCOUNT)).rejects.toBeInstanceOf(UserLeftError);
  expect(currentSession().user).toBeNull();
});

test.each(['has closed the sheet', 'is on another page'])(
  "doesn't request the passkey if the user %s when the challenge arrives",
  async (where) => {
    await render(<OverlayHost />);
    await registerPasskey(exchange);
    const getCredential = vi.spyOn(navigator.credentials, 'get');
    const close = () => {
      for (const { remove } of openedOverlays.getState()) remove();
    };
    onResponse('/getLoginValidateOption', () => {
      if (where.includes('page')) frontLayers.setState({ visit: 'chart' });
      else close();
    });
    onTestFinished(() => frontLayers.setState({ visit: '' }));
    const outcome = askForPasskey(null, 'Password');
    if (where.includes('page')) {
      await expect.element(page.getByText('操作超时，请重试')).toBeVisible();
      close();
    }
    expect(await outcome).toBeNull();
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(getCredential).not.toHaveBeenCalled();
  },
);

test('requests the passkey even if the exchange fails to tell whether the user has one', async () => {
  await render(<OverlayHost />);
  await registerPasskey(exchange);
  const path = '/customer/api/passkey/hasPassKeyFromToken';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 99 }] });
  expect(await askForPasskey(null, 'Password')).toEqual({ token: expect.any(String) });
});

test('falls back to the password if there is no passkey, and rejects a signature that was used before', async () => {
  expect(await signInWithPasskey(DEMO_ACCOUNT)).toBe('otherWay');
  await registerPasskey(exchange);
  const { data } = await fetchPasskeyRequestOptions(DEMO_ACCOUNT);
  const request = readPasskeyRequest(data?.publicKeyCredentialRequestOptions);
  const assertion = await signWithPasskey(request);
  expect(await validatePasskey(assertion)).toMatchObject({ code: '0' });
  expect(await validatePasskey(assertion)).toMatchObject({ code: '10213', data: null });
});
