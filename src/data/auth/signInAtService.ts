import { optional, record, scalarText, text, textOrNull } from '@/lib/read';
import { type ApiResult, failureMessageOf, post, responseIsSuccess } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { GoogleSignInError, signInWithGoogle } from '@/platform/thirdPartySignIn';
import { l10nTranslate } from '@/texts';
import { blockPageWhile, UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openTelegramSignIn, type TelegramUser } from './telegram';

export type ThirdPartyService = 'google' | 'telegram' | 'apple';

export interface ThirdPartySignIn {
  readonly email: string | null;
  /** Identifies a user of the other service who has no linked account here yet. */
  readonly pendingToken: string | null;
  /** Session token, if `bind` is "1". */
  readonly token: string | null;
  /** "1" if the user has linked the other service to an account here. */
  readonly bind: string | null;
}

const readThirdPartySignIn = record<ThirdPartySignIn>({
  email: textOrNull,
  pendingToken: optional(text),
  token: optional(text),
  bind: optional(scalarText),
});

const requestTelegramBot = () =>
  post('/spot/api/user/third/telegram/getBotId', { read: record({ bot_id: scalarText }) });

const signInWithTelegramUser = (user: TelegramUser) =>
  post('/customer/api/user/third/v2/telegram/auth', { body: user, read: readThirdPartySignIn });

const signInWithGoogleToken = (idToken: string) =>
  post('/customer/api/user/third/v2/google/auth', {
    body: { idToken },
    read: readThirdPartySignIn,
  });

function showGoogleError(error: unknown) {
  log.warning(`Signing in with Google failed: ${describeError(error)}`);
  const problem = error instanceof GoogleSignInError ? error.problem : 'other';
  if (problem === 'canceled') return showToast(l10nTranslate('authentication_thirdUserCancel'));
  if (problem === 'providerConfigurationError') {
    return showToast(l10nTranslate('authentication_googleServiceConfigurationError'));
  }
  const description = error instanceof GoogleSignInError ? error.description : '';
  showToast(description || l10nTranslate('authentication_unknownError'));
}

type SignInResponse = ApiResult<ThirdPartySignIn>;

async function signInAtGoogle(): Promise<SignInResponse | null> {
  // Google opens its own window, where the user can take any amount of time. They may have left
  // this page by then.
  const isStillHere = createStillHereCheck();
  const idToken = await signInWithGoogle().catch(showGoogleError);
  if (!isStillHere()) throw new UserLeftError();
  return idToken ? blockPageWhile(signInWithGoogleToken(idToken)) : null;
}

async function signInAtTelegram(): Promise<SignInResponse | null> {
  const bot = await blockPageWhile(requestTelegramBot());
  if (!responseIsSuccess(bot) || !bot.data) {
    showToast(failureMessageOf(bot));
    return null;
  }
  const user = await openTelegramSignIn(bot.data.bot_id);
  if (user) return blockPageWhile(signInWithTelegramUser(user));
  showToast(l10nTranslate('authentication_thirdUserCancel'));
  return null;
}

/**
 * Lets the user sign in at another service, and returns what the exchange knows about them. Returns
 * null if this fails; the user has already seen the reason.
 */
export async function signInAtService(
  service: 'google' | 'telegram',
): Promise<ThirdPartySignIn | null> {
  const response = await (service === 'google' ? signInAtGoogle() : signInAtTelegram());
  if (!response) return null;
  if (!responseIsSuccess(response) || !response.data) {
    showToast(failureMessageOf(response));
    return null;
  }
  return response.data;
}
