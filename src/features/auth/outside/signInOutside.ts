import { push } from '@/navigation';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { GoogleSignInError, signInWithGoogle } from '@/platform/outsideSignIn';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import {
  type OutsideService,
  type OutsideSignIn,
  requestTelegramBot,
  signInWithGoogleToken,
  signInWithTelegramUser,
} from '../queries';
import { finishSignIn, signInWithToken } from '../signIn/finishSignIn';
import { openTelegramSignIn } from './telegram';

const LINKED = '1';

/** Signs in whoever has linked an account; the others choose one or open one. */
async function goOn(service: OutsideService, answer: ApiResult<OutsideSignIn>) {
  if (!responseIsSuccess(answer) || !answer.data) return showToast(answer.msg);
  const { bind, token, pendingToken, email } = answer.data;
  if (bind !== LINKED) {
    void push('/authThirdBindScreen', {
      pendingToken: pendingToken ?? '',
      thirdAuthType: service,
      email,
    });
    return;
  }
  if (await signInWithToken(token)) finishSignIn();
}

function explain(error: unknown) {
  log.warning(errorText(error));
  const problem = error instanceof GoogleSignInError ? error.problem : 'other';
  if (problem === 'canceled') return showToast(l10nTranslate('authentication_thirdUserCancel'));
  if (problem === 'providerConfigurationError') {
    return showToast(l10nTranslate('authentication_googleServiceConfigurationError'));
  }
  const description = error instanceof GoogleSignInError ? error.description : '';
  showToast(description || l10nTranslate('authentication_unknownError'));
}

export async function signInByGoogle() {
  try {
    const idToken = await signInWithGoogle();
    await goOn('google', await whileLoading(signInWithGoogleToken(idToken)));
  } catch (error) {
    explain(error);
  }
}

export async function signInByTelegram() {
  const bot = await whileLoading(requestTelegramBot());
  if (!bot.data) return showToast(bot.msg);
  const user = await openTelegramSignIn(bot.data.bot_id);
  if (!user) return showToast(l10nTranslate('authentication_thirdUserCancel'));
  await goOn('telegram', await whileLoading(signInWithTelegramUser(user)));
}
