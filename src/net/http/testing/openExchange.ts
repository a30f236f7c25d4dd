import { inject } from 'vitest';
import { connectTo } from './connectTo';

/** For tests in the browser: a new exchange, with which the app talks from now on. */
export async function openExchange() {
  const answer = await fetch(`http://127.0.0.1:${inject('exchangesPort')}`);
  const port = Number(await answer.text());
  await connectTo({ port });

  async function control(path: string, body: object) {
    const answer = await fetch(`http://127.0.0.1:${port}/sandbox/${path}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    return (await answer.json()).data;
  }

  return {
    port,
    /** `await exchange.begin('slow network', { milliseconds: 800 })` */
    begin: (name: string, options: object = {}) => control('scenario', { ...options, name }),
    /** A token, for `completeSignIn`. */
    signIn: async (email = 'demo@tembix.test'): Promise<string> =>
      (await control('sign-in', { email })).token,
  };
}
