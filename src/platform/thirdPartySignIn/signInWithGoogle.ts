import { base64ToBytes } from '@/lib/text/bytes';
import { buildSettings, currentConfig, thirdPartyUrl } from '../config';
import { isNativeShell } from '../shell';
import { openThirdPartySignIn, returnUrlInBrowser } from './openThirdPartySignIn';

type GoogleSignInProblem = 'canceled' | 'providerConfigurationError' | 'other';

export class GoogleSignInError extends Error {
  constructor(
    readonly problem: GoogleSignInProblem,
    /** Error message of the service, for the user; empty if there is none. */
    readonly description = '',
  ) {
    super(`GoogleSignInException ${problem}: ${description}`);
  }
}

/** The phone's service describes errors only in text. */
function problemOf(message: string): GoogleSignInProblem {
  if (/cancel/i.test(message)) return 'canceled';
  return /provider|play services|not supported/i.test(message)
    ? 'providerConfigurationError'
    : 'other';
}

async function signInWithPhone(): Promise<string> {
  const { SocialLogin } = await import('@capgo/capacitor-social-login');
  const { googleClientId: webClientId, googleIosClientId: iOSClientId } = buildSettings;
  try {
    await SocialLogin.initialize({
      google: { webClientId, iOSClientId, iOSServerClientId: webClientId },
    });
    const { result } = await SocialLogin.login({
      provider: 'google',
      options: { forcePrompt: true },
    });
    if ('idToken' in result && result.idToken) return result.idToken;
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    throw new GoogleSignInError(problemOf(message), message);
  }
  throw new GoogleSignInError('other');
}

const randomText = () => crypto.randomUUID().replaceAll('-', '');

/**
 * Returns the nonce for which the token was issued. Doesn't verify the token, which is up to the
 * exchange.
 */
function nonceIn(idToken: string): unknown {
  const payload = idToken.split('.')[1] ?? '';
  return JSON.parse(new TextDecoder().decode(base64ToBytes(payload))).nonce;
}

async function signInWithPopup(): Promise<string> {
  const url = thirdPartyUrl(buildSettings.googleSignInPage, currentConfig().environment);
  const [state, nonce] = [randomText(), randomText()];
  const query = {
    client_id: buildSettings.googleClientId,
    redirect_uri: returnUrlInBrowser(),
    response_type: 'id_token',
    scope: 'openid email profile',
    prompt: 'select_account',
    state,
    nonce,
  };
  for (const [name, value] of Object.entries(query)) url.searchParams.set(name, value);
  const redirectUrl = await openThirdPartySignIn(url, query.redirect_uri);
  const response = new URLSearchParams(redirectUrl?.split('#')[1]);
  const idToken = response.get('id_token');
  if (!redirectUrl || response.get('error') === 'access_denied')
    throw new GoogleSignInError('canceled');
  // A response that this page didn't request could sign the user in to somebody else's account.
  if (!idToken || response.get('state') !== state || nonceIn(idToken) !== nonce) {
    throw new GoogleSignInError('other', response.get('error') ?? '');
  }
  return idToken;
}

/** Lets the user choose a Google account. Returns its ID token, or throws a `GoogleSignInError`. */
export async function signInWithGoogle(): Promise<string> {
  if (!buildSettings.googleClientId) throw new GoogleSignInError('providerConfigurationError');
  return isNativeShell() ? signInWithPhone() : signInWithPopup();
}
