import { onTestFinished, vi } from 'vitest';
import { memoryVault } from '@/platform/secureStorage';
// Compiled before the time of the first test begins.
import '@/session';
import '@/ui-kit/ConfirmDialog/ConfirmDialog';

interface Exchange {
  readonly port: number;
  signIn(uid?: string): string;
}

/**
 * The app as it is after a start, without its screens. Each call is a process of its own: with the
 * vault of an earlier one it is the next start of the same device, or another tab beside it.
 */
export async function startApp(exchange: Exchange, vault = memoryVault()) {
  vi.resetModules();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const [{ connectTo }, { stubSockets }, streams, secureStorage, storage, navigation, session] =
    await Promise.all([
      import('@/net/http/testing/connectTo'),
      import('@/net/streams/testing/stubSockets'),
      import('@/net/streams'),
      import('@/platform/secureStorage'),
      import('@/platform/storage'),
      import('@/navigation'),
      import('@/session'),
      import('@/texts/testing/setup'),
    ]);
  await connectTo(exchange);
  await secureStorage.initSecureStore(vault);
  stubSockets();
  const stop = session.startSession();
  const { shown, answers } = await import('./answerPrompts');
  const { endSession } = await import('../session');
  onTestFinished(() => {
    stop();
    // What is still on its way must not be refused, and told, in the next test.
    endSession();
    streams.spotPrivateStream.close();
    streams.futuresPrivateStream.close();
  });
  navigation.go('/main');
  /** Signs in to the first demo account, or to another one. */
  const signIn = (uid?: string) => session.completeSignIn(exchange.signIn(uid));
  return { ...storage, ...navigation, ...session, signIn, vault, shown, answers };
}
