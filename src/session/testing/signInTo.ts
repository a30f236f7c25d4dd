import { completeSignIn, startSession } from '@/session';

interface TestExchange {
  signIn(who?: string): string | Promise<string>;
}

/** Starts the session and signs a demo account in: `await signInTo(await openExchange())`. */
export async function signInTo(exchange: TestExchange, who?: string): Promise<void> {
  startSession();
  const { data, msg } = await completeSignIn(await exchange.signIn(who));
  if (!data) throw new Error(`The test's account isn't signed in: ${msg}`);
}
