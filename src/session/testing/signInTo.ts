import { completeSignIn, initSession } from '@/session';

interface TestExchange {
  signIn(user?: string): string | Promise<string>;
}

/** Starts the session and signs in to a demo account: `await signInTo(await openExchange())`. */
export async function signInTo(exchange: TestExchange, user?: string): Promise<void> {
  initSession();
  const { data, msg } = await completeSignIn(await exchange.signIn(user));
  if (!data) throw new Error(`Signing in to the test account failed: ${msg}`);
}
