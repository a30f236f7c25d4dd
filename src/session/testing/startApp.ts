import { onTestFinished, vi } from 'vitest';
import { memoryVault } from '@/platform/secureStorage';
// Imported here, so that compiling them doesn't count towards the timeout of the first test.
import '@/session';
import '@/ui-kit/ConfirmDialog/ConfirmDialog';

interface Exchange {
  readonly port: number;
  signIn(uid?: string): string;
}

/**
 * Starts the app without its screens. Each call simulates a new process: with the vault of an
 * earlier call, it is a restart on the same device, or another tab.
 */
export async function startApp(exchange: Exchange, vault = memoryVault()) {
  vi.resetModules();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const [
    { connectTo },
    { installWebSocket },
    streams,
    secureStorage,
    storage,
    navigation,
    session,
  ] = await Promise.all([
    import('@/net/http/testing/connectTo'),
    import('@/net/streams/testing/installWebSocket'),
    import('@/net/streams'),
    import('@/platform/secureStorage'),
    import('@/platform/storage'),
    import('@/navigation'),
    import('@/session'),
    import('@/texts/testing/setup'),
  ]);
  await connectTo(exchange);
  await secureStorage.initSecureStore(vault);
  installWebSocket();
  const stopSession = session.initSession();
  const { displayedTexts, promptAnswers } = await import('./answerPrompts');
  const { endSession } = await import('../session');
  onTestFinished(() => {
    stopSession();
    // Requests in flight must not be rejected, and reported, during the next test.
    endSession();
    streams.spotPrivateStream.close();
    streams.futuresPrivateStream.close();
  });
  navigation.go('/main');
  /** Signs in to the first demo account by default. */
  const signIn = (uid?: string) => session.completeSignIn(exchange.signIn(uid));
  return {
    ...storage,
    ...navigation,
    ...session,
    signIn,
    vault,
    displayedTexts,
    promptAnswers,
  };
}
