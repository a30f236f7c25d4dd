import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { withTimeout } from '@/lib/withTimeout';
import { go, push, usePage } from '@/navigation';
import { lastAccount, signInForm } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { signInWithPasskey } from '@/views/security/passkeys';
import { type Account, accountToPrefill, isComplete } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useRegistrationCheck } from '../account/accountHooks';
import { FormPage, PageTitle } from '../frame/FormPage';
import { SignInHeader } from '../frame/SignInHeader';
import { finishSignIn } from '../signIn/finishSignIn';
import { ThirdPartySignInRow } from '../thirdParty/ThirdPartySignInRow';

interface SignInScreenProps {
  /** Whether to open the registration immediately. Going back from there closes both pages. */
  readonly autoOpenRegister: boolean;
  readonly loginPrefill: Account | null;
}

const DEFAULT_DIAL_CODE = '+1';
/**
 * Maximum time to wait for the check whether the account exists. Signing in works without its
 * result.
 */
const REGISTRATION_CHECK_TIMEOUT_MS = 3_000;

const withDialCode = (account: Account): Account => ({
  ...account,
  countryCode: account.countryCode || DEFAULT_DIAL_CODE,
});

export function SignInScreen({ autoOpenRegister, loginPrefill }: SignInScreenProps) {
  const t = useText();
  const { canClose, close } = usePage();
  const [account, setAccount] = useState(() => withDialCode(loginPrefill ?? accountToPrefill()));
  // The registration page, which opens on top of this one, stores an account in `signInForm` if it
  // exists already and the user wants to sign in instead. Fill it in here.
  const storedAccount = useStore(signInForm);
  const [appliedAccount, setAppliedAccount] = useState(storedAccount);
  if (storedAccount !== appliedAccount) {
    setAppliedAccount(storedAccount);
    setAccount(withDialCode(storedAccount));
  }
  const [hasSuggestions, setHasSuggestions] = useState(false);
  const { isRegistered, check } = useRegistrationCheck(account);
  const isUnregistered = isRegistered === false;
  const { isBusy, run } = useBusy();

  // With an email address, `countryCode` is only the preselected dial code. The registration page
  // should use that of the user's location instead.
  const typedAccount = account.accountType === 'email' ? { ...account, countryCode: '' } : account;
  const register = () =>
    push('/authRegisterScreen', {
      canBackLogin: !autoOpenRegister,
      account: isUnregistered ? typedAccount : null,
    });
  // Effects run again when the user returns to this page. The registration must not open again.
  const shouldOpenRegistration = useRef(autoOpenRegister);
  const openRegistration = useEffectEvent(register);
  useEffect(() => {
    if (!shouldOpenRegistration.current) return;
    shouldOpenRegistration.current = false;
    void openRegistration();
  }, []);

  async function submit() {
    // Tell unregistered users now, not after they have typed a password. They can still continue
    // with a second tap.
    if (isRegistered === null) {
      const exists = await blockPageWhile(
        withTimeout(check(), REGISTRATION_CHECK_TIMEOUT_MS).catch(() => null),
      );
      if (exists === false) return;
    }
    signInForm.setState(account);
    const outcome = await signInWithPasskey(account);
    if (outcome === 'otherWay') await push('/authLoginPasswordScreen');
    if (outcome !== 'signedIn') return;
    lastAccount.set(account);
    finishSignIn();
  }

  return (
    <FormPage
      bar={
        <NavigationBar
          onBack={() => (canClose ? close() : go('/main'))}
          trailing={
            <NavigationBarAction
              label={t('authentication_register')}
              onClick={register}
              className="text-accent"
            />
          }
        />
      }
    >
      <SignInHeader folded={hasSuggestions} />
      <PageTitle title={t('authentication_loginTitle')} />
      <form
        onSubmit={(event) => {
          event.preventDefault();
          void run(submit);
        }}
      >
        <AccountFields
          account={account}
          onChange={setAccount}
          onTabChange={(accountType) => setAccount({ ...account, accountType })}
          problem={isUnregistered ? t('authentication_accountNotExists') : undefined}
          onBlur={check}
          onSuggestionsChange={setHasSuggestions}
        />
        <Button
          type="submit"
          label={t('authentication_nextStep')}
          disabled={!isComplete(account)}
          loading={isBusy}
          className="mt-6"
        />
        {isUnregistered && (
          <Button
            kind="tonal"
            label={t('authentication_registerNow')}
            onClick={register}
            className="mt-3"
          />
        )}
      </form>
      <ThirdPartySignInRow />
    </FormPage>
  );
}
