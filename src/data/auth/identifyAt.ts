/*
 * Gets proof of identity from Google or Telegram and exchanges it for what the exchange knows of
 * that person. Google yields an ID token; Telegram first needs a bot ID from the exchange and then
 * yields its user data. Both proofs are posted to endpoints whose answers have the same shape. A
 * null from either path means that a toast was already shown, while a refused final answer gets
 * its toast in `identifyAt`.
 */
import { optional, record, text, textForm, textOrNull } from '@/lib/read';
import { type ApiResult, post, reasonOf, responseIsSuccess } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { GoogleSignInError, signInWithGoogle } from '@/platform/outsideSignIn';
import { l10nTranslate } from '@/texts';
import { HasGone, whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openTelegramSignIn, type TelegramUser } from './telegram';

export type OutsideService = 'google' | 'telegram' | 'apple';

export interface OutsideSignIn {
  readonly email: string | null;
  /** Stands for somebody whose account here isn't known yet. */
  readonly pendingToken: string | null;
  /** Of the session, when `bind` is "1". */
  readonly token: string | null;
  readonly bind: string | null;
}

const readOutsideSignIn = record<OutsideSignIn>({
  email: textOrNull,
  pendingToken: optional(text),
  token: optional(text),
  bind: optional(textForm),
});

const requestTelegramBot = () =>
  post('/spot/api/user/third/telegram/getBotId', { read: record({ bot_id: textForm }) });

/**
 * Sends the user with Telegram's own field names, because the signature that the exchange verifies
 * covers them.
 */
const signInWithTelegramUser = (user: TelegramUser) =>
  post('/customer/api/user/third/v2/telegram/auth', { body: user, read: readOutsideSignIn });

const signInWithGoogleToken = (idToken: string) =>
  post('/customer/api/user/third/v2/google/auth', { body: { idToken }, read: readOutsideSignIn });

/**
 * Its result takes the place of the ID token in `askGoogle`, so it must stay empty: a truthy value
 * would be posted as a token.
 */
function explain(error: unknown) {
  log.warning(errorText(error));
  // Errors of other kinds have no `problem` or `description`, and end in the general message.
  const problem = error instanceof GoogleSignInError ? error.problem : 'other';
  if (problem === 'canceled') return showToast(l10nTranslate('authentication_thirdUserCancel'));
  if (problem === 'providerConfigurationError') {
    return showToast(l10nTranslate('authentication_googleServiceConfigurationError'));
  }
  const description = error instanceof GoogleSignInError ? error.description : '';
  showToast(description || l10nTranslate('authentication_unknownError'));
}

type Answer = ApiResult<OutsideSignIn>;

async function askGoogle(): Promise<Answer | null> {
  // It takes as long as the user needs, in a window of its own.
  const isHere = watchPlace();
  const idToken = await signInWithGoogle().catch(explain);
  // Comes before the token is posted, so no sign-in is requested for somebody who has left the
  // page. The error passes through `identifyAt` to its caller, which must expect it besides null.
  if (!isHere()) throw new HasGone();
  return idToken ? whileLoading(signInWithGoogleToken(idToken)) : null;
}

async function askTelegram(): Promise<Answer | null> {
  const bot = await whileLoading(requestTelegramBot());
  if (!responseIsSuccess(bot) || !bot.data) {
    showToast(reasonOf(bot));
    return null;
  }
  // Not wrapped in `whileLoading`, unlike the two requests around it, because here the user has to
  // act.
  const user = await openTelegramSignIn(bot.data.bot_id);
  if (user) return whileLoading(signInWithTelegramUser(user));
  showToast(l10nTranslate('authentication_thirdUserCancel'));
  return null;
}

/**
 * Lets the user prove who they are at another service, and answers what the exchange knows of them.
 * Null when that came to nothing, which the user has been told.
 */
export async function identifyAt(service: 'google' | 'telegram'): Promise<OutsideSignIn | null> {
  const answer = await (service === 'google' ? askGoogle() : askTelegram());
  if (!answer) return null;
  // A successful answer without data counts as a failure too.
  if (!responseIsSuccess(answer) || !answer.data) {
    showToast(reasonOf(answer));
    return null;
  }
  return answer.data;
}
