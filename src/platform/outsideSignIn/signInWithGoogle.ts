import { bytesOfBase64 } from '@/lib/text/bytes';
import { buildSettings, currentConfig, outsideServiceUrl } from '../config';
import { isNativeShell } from '../shell';
import { openSignInPage, returnAddressInBrowser } from './openSignInPage';

type GoogleSignInProblem = 'canceled' | 'providerConfigurationError' | 'other';

export class GoogleSignInError extends Error {
  constructor(
    readonly problem: GoogleSignInProblem,
    /** In the words of the service, for the user; empty when it has none. */
    readonly description = '',
  ) {
    super(`GoogleSignInException ${problem}: ${description}`);
  }
}

/** The phone's service tells what went wrong in words only. */
function problemOf(message: string): GoogleSignInProblem {
  if (/cancel/i.test(message)) return 'canceled';
  return /provider|play services|not supported/i.test(message)
    ? 'providerConfigurationError'
    : 'other';
}

async function askPhone(): Promise<string> {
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

/** What the token says it was issued for. Whether it is genuine is for the exchange to find out. */
function nonceIn(idToken: string): unknown {
  const payload = idToken.split('.')[1] ?? '';
  return JSON.parse(new TextDecoder().decode(bytesOfBase64(payload))).nonce;
}

async function askOnPage(): Promise<string> {
  const url = outsideServiceUrl(buildSettings.googleSignInPage, currentConfig().environment);
  const [state, nonce] = [randomText(), randomText()];
  const wanted = {
    client_id: buildSettings.googleClientId,
    redirect_uri: returnAddressInBrowser(),
    response_type: 'id_token',
    scope: 'openid email profile',
    prompt: 'select_account',
    state,
    nonce,
  };
  for (const [name, value] of Object.entries(wanted)) url.searchParams.set(name, value);
  const address = await openSignInPage(url, wanted.redirect_uri);
  const answer = new URLSearchParams(address?.split('#')[1]);
  const idToken = answer.get('id_token');
  if (!address || answer.get('error') === 'access_denied') throw new GoogleSignInError('canceled');
  // An answer that wasn't asked for here could sign the user in as somebody else.
  if (!idToken || answer.get('state') !== state || nonceIn(idToken) !== nonce) {
    throw new GoogleSignInError('other', answer.get('error') ?? '');
  }
  return idToken;
}

/** Lets the user choose a Google account; answers its ID token, or fails with a `GoogleSignInError`. */
export async function signInWithGoogle(): Promise<string> {
  if (!buildSettings.googleClientId) throw new GoogleSignInError('providerConfigurationError');
  return isNativeShell() ? askPhone() : askOnPage();
}
