import { identifyAt } from '@/data/auth';
import { push } from '@/navigation';
import { finishSignIn, signInWithToken } from '../signIn/finishSignIn';

const LINKED = '1';

/** Signs in whoever has linked an account; the others choose one or open one. */
export async function signInOutside(service: 'google' | 'telegram') {
  const known = await identifyAt(service);
  if (!known) return;
  const { bind, token, pendingToken, email } = known;
  if (bind === LINKED) {
    // An empty one says no more than none: this account wasn't opened just now.
    if (await signInWithToken(token || null)) finishSignIn();
    return;
  }
  void push('/authThirdBindScreen', {
    pendingToken: pendingToken ?? '',
    thirdAuthType: service,
    email,
  });
}
