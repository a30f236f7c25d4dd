import { inject } from 'vitest';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { untilNextTap } from '@/ui-kit/testing/untilNextTap';
import { setServerTime } from '../serverClock';
import { connectTo } from './connectTo';

/** For tests in the browser: a new exchange, with which the app talks from now on. */
export async function openExchange() {
  const [answer] = await Promise.all([
    fetch(`http://127.0.0.1:${inject('exchangesPort')}`),
    // The first tap of a test isn't one more of the last test's.
    untilNextTap(),
  ]);
  const port = Number(await answer.text());
  await connectTo({ port });
  // What the last test was told isn't there any more.
  toastStore.setState({ toast: null, unread: [] });

  const address = (path: string) => `http://127.0.0.1:${port}/sandbox/${path}`;
  async function control(path: string, body: object) {
    const answer = await fetch(address(path), {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    return (await answer.json()).data;
  }

  // Tests can be tried at another time, to which Node.js goes alone.
  setServerTime((await control('clock', {})).now);

  const state = async () => (await (await fetch(address('state'))).json()).data;

  return {
    port,
    /** `await exchange.begin('slow network', { milliseconds: 800 })` */
    begin: (name: string, options: object = {}) => control('scenario', { ...options, name }),
    /** The codes that it has sent and that can still be used, the latest last. */
    codes: async (): Promise<readonly { to: string; purpose: string; code: string }[]> =>
      (await state()).codes,
    /** What the authenticator app of an account shows now; scenario "authenticator" gives it one. */
    authenticatorCode: async (): Promise<string> => (await state()).authenticators[0].code,
    /** Puts something into a spot account. */
    give: (coin: string, amount: string, email = 'demo@tembix.test') =>
      control('funds', { email, coin, amount }),
    /** What is due by then happens: `await exchange.moveOn({ minutes: 5 })`. */
    moveOn: (time: { days?: number; hours?: number; minutes?: number }) => control('clock', time),
    /** A token, for `completeSignIn`. */
    signIn: async (email = 'demo@tembix.test'): Promise<string> =>
      (await control('sign-in', { email })).token,
  };
}
