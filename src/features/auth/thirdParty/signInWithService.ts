import { signInAtService } from '@/data/auth';
import { push } from '@/navigation';
import { finishSignIn, signInWithToken } from '../signIn/finishSignIn';

const LINKED = '1';

/**
 * Signs in users who have linked an account. The others choose whether to link one or to create
 * one.
 */
export async function signInWithService(service: 'google' | 'telegram') {
  const thirdPartyUser = await signInAtService(service);
  if (!thirdPartyUser) return;
  const { bind, token, pendingToken, email } = thirdPartyUser;
  if (bind === LINKED) {
    // `signInWithToken` takes an empty token as the sign of a new account, which this one isn't.
    if (await signInWithToken(token || null)) finishSignIn();
    return;
  }
  void push('/authThirdBindScreen', {
    pendingToken: pendingToken ?? '',
    thirdAuthType: service,
    email,
  });
}
