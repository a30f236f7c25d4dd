import { inject } from 'vitest';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';
import { setServerTime } from '../serverClock';
import { connectTo } from './connectTo';

/** For tests in the browser: starts a new exchange and connects the app to it. */
export async function openExchange() {
  const [response] = await Promise.all([
    fetch(`http://127.0.0.1:${inject('exchangesPort')}`),
    // Otherwise the first tap of this test would count as a double tap with the last one of the
    // previous test.
    avoidDoubleTap(),
  ]);
  const port = Number(await response.text());
  await connectTo({ port });
  // Remove the messages of the previous test.
  toastStore.setState({ toast: null, unread: [] });

  const sandboxUrl = (path: string) => `http://127.0.0.1:${port}/sandbox/${path}`;
  async function control(path: string, body: object) {
    const response = await fetch(sandboxUrl(path), {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    return (await response.json()).data;
  }

  // The exchange runs in Node.js, whose clock may be set to another date than the browser's.
  setServerTime((await control('clock', {})).now);

  const state = async () => (await (await fetch(sandboxUrl('state'))).json()).data;

  return {
    port,
    /** `await exchange.beginScenario('slow network', { milliseconds: 800 })` */
    beginScenario: (name: string, options: object = {}) =>
      control('scenario', { ...options, name }),
    /** Verification codes that were sent and are still valid. The latest one comes last. */
    sentCodes: async (): Promise<readonly { to: string; purpose: string; code: string }[]> =>
      (await state()).codes,
    /**
     * Current code of the authenticator app. The scenario "authenticator" adds one to an account.
     */
    authenticatorCode: async (): Promise<string> => (await state()).authenticators[0].code,
    /** Adds funds to a spot account. */
    giveFunds: (coin: string, amount: string, email = 'demo@tembix.test') =>
      control('funds', { email, coin, amount }),
    /**
     * Moves the exchange's clock forward, and triggers everything due by then:
     * `await exchange.advanceClock({ minutes: 5 })`
     */
    advanceClock: (time: { days?: number; hours?: number; minutes?: number }) =>
      control('clock', time),
    /** Returns a token for `completeSignIn`. */
    signIn: async (email = 'demo@tembix.test'): Promise<string> =>
      (await control('sign-in', { email })).token,
  };
}
