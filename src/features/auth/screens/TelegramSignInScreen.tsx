/*
 * Signs the user in at Telegram on Telegram's own page and hands the resulting user to whoever
 * opened this screen. `signInPageUrl` builds the address, which opens in a web view inside the
 * native shell and through `openThirdPartySignIn` elsewhere. Both ways give back the URL that
 * Telegram redirected to, from which `readTelegramUser` takes the user. In the shell, the page's
 * stored data can also be cleared, for instance to sign in with a different Telegram account.
 */
import { BrushCleaning } from 'lucide-react';
import { readTelegramUser } from '@/data/auth';
import { push, usePage } from '@/navigation';
import { buildSettings, currentConfig, thirdPartyUrl } from '@/platform/config';
import { describeError, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import { openThirdPartySignIn } from '@/platform/thirdPartySignIn';
import { deleteSiteData } from '@/platform/webPage';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { TelegramMark } from '@/views/auth';

interface TelegramSignInScreenProps {
  readonly title: string;
  readonly botId: string;
  readonly redirectUrl: string;
  readonly origin: string;
}

/**
 * The title is only for the navigation bar; the rest goes into the URL.
 */
type SignInPageOptions = Omit<TelegramSignInScreenProps, 'title'>;

function signInPageUrl({ botId, redirectUrl, origin }: SignInPageOptions): URL {
  const { environment } = currentConfig();
  const url = thirdPartyUrl(buildSettings.telegramSignInPage, environment);
  // `redirectUrl` travels as `return_to`. The same value must be used for recognizing the end of
  // the sign-in, or the result would be missed.
  const params = { bot_id: botId, origin, return_to: redirectUrl, request_access: 'write' };
  // `searchParams.set` escapes the values, so a `redirectUrl` with its own '?' or '&' stays one
  // parameter. It also replaces a parameter of the same name that the configured URL already has.
  for (const [name, value] of Object.entries(params)) url.searchParams.set(name, value);
  return url;
}

const logDeletionError = (error: unknown) =>
  log.warning(`Deleting the data of Telegram's page failed: ${describeError(error)}`);

/**
 * Opens Telegram's sign-in page in the shell. Returns the URL with the result, which starts with
 * `returnUrl`, or null if the user closes the page. Afterwards deletes all its data except cookies,
 * so that the user stays signed in at Telegram.
 */
async function openSignInPageInShell(url: URL, returnUrl: string) {
  // Waits until the web view closes, either by itself on reaching a URL that starts with
  // `returnUrl` or by the user.
  const redirectedUrl = await push('/goWebView', { url: url.href, endsAt: returnUrl });
  // Deliberately not awaited: the result is returned at once, and a failed deletion is logged
  // without failing the sign-in. It starts after the web view has closed, since the page still
  // needs its data until then.
  deleteSiteData(url, { keepsCookies: true }).catch(logDeletionError);
  return redirectedUrl;
}

/** Closes with the `TelegramUser` that Telegram returns. */
export function TelegramSignInScreen({ title, ...pageOptions }: TelegramSignInScreenProps) {
  const t = useText();
  const page = usePage<'/authTelegramLoginHtmlScreen'>();
  // Somebody already signed in comes here to link Telegram to their account. That changes the
  // explanation on the page but not the steps.
  const isLinking = useIsSignedIn();
  const { isBusy, run } = useBusy();
  // Kept apart from `isBusy`, so that clearing the data doesn't make the button below say that a
  // sign-in is running.
  const clearing = useBusy();

  async function signIn() {
    try {
      const { redirectUrl } = pageOptions;
      const url = signInPageUrl(pageOptions);
      const redirectedUrl = isNativeShell()
        ? await openSignInPageInShell(url, redirectUrl)
        : await openThirdPartySignIn(url, redirectUrl);
      // Null if the user closed the page, and then there is nothing to read. Without a user the
      // screen stays open, so they can try again.
      const user = redirectedUrl && readTelegramUser(redirectedUrl);
      if (user) page.close(user);
    } catch (error) {
      log.warning(`启动登录失败: ${describeError(error)}`);
      showToast(t('authentication_telegramLoggingStartError'));
    }
  }

  // Unlike the cleanup after a sign-in, this doesn't ask to keep the cookies, which are what keeps
  // the user signed in at Telegram. It is awaited, because the toast tells whether it worked.
  async function clearLoginData() {
    try {
      await deleteSiteData(signInPageUrl(pageOptions));
      showToast(t('common_clearWebviewData'));
    } catch (error) {
      logDeletionError(error);
      showToast(t('common_clearWebviewError'));
    }
  }

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={title}
          trailing={
            // Browsers don't let a page delete the data of another site.
            isNativeShell() && (
              <NavigationBarAction
                icon={BrushCleaning}
                label={t('authentication_telegramClear')}
                onClick={() => clearing.run(clearLoginData)}
              />
            )
          }
        />
      }
      footer={
        <Button
          label={t(isBusy ? 'authentication_telegramLoggingIn' : 'authentication_nextStep')}
          disabled={isBusy}
          onClick={() => run(signIn)}
        />
      }
    >
      <div className="flex min-h-full flex-col items-center justify-center gap-4 text-center">
        <TelegramMark size={72} />
        <h1 className="font-bold text-20">{t('authentication_telegramTitle1')}</h1>
        <p className="max-w-72 text-balance text-14 text-secondary">
          {t(isLinking ? 'mine_personalThirdBindTips' : 'authentication_telegramDescription')}
        </p>
      </div>
    </PageFrame>
  );
}
