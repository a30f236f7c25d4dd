import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { withinTime } from '@/lib/withinTime';
import { go, push, usePage } from '@/navigation';
import { lastAccount, signInForm } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { signInWithPasskey } from '@/views/security/passkeys';
import { type Account, firstAccount, isComplete } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useRegistered } from '../account/accountHelp';
import { FormPage, PageTitle } from '../frame/FormPage';
import { SignInHeader } from '../frame/SignInHeader';
import { OutsideSignInRow } from '../outside/OutsideSignInRow';
import { finishSignIn } from '../signIn/finishSignIn';

interface SignInScreenProps {
  /** Shows the registration at once; who leaves that has left both. */
  readonly autoOpenRegister: boolean;
  readonly loginPrefill: Account | null;
}

const FIRST_DIAL_CODE = '+1';
/** Signing in doesn't depend on the answer. */
const PATIENCE_MS = 3_000;

const withDialCode = (account: Account): Account => ({
  ...account,
  countryCode: account.countryCode || FIRST_DIAL_CODE,
});

export function SignInScreen({ autoOpenRegister, loginPrefill }: SignInScreenProps) {
  const t = useText();
  const { canClose, close } = usePage();
  const [account, setAccount] = useState(() => withDialCode(loginPrefill ?? firstAccount()));
  // A registration that lay above, whoever opened it, has found that this account exists.
  const named = useStore(signInForm);
  const [taken, setTaken] = useState(named);
  if (named !== taken) {
    setTaken(named);
    setAccount(withDialCode(named));
  }
  const [hasSuggestions, setHasSuggestions] = useState(false);
  const { known, check } = useRegistered(account);
  const isNew = known === false;
  const { isBusy, run } = useBusy();

  // A dial code belongs to the number behind it: beside an e-mail address it was nobody's choice.
  const typed = account.accountType === 'email' ? { ...account, countryCode: '' } : account;
  const register = () =>
    push('/authRegisterScreen', {
      canBackLogin: !autoOpenRegister,
      account: isNew ? typed : null,
    });
  // Coming back to this page must not open the registration again.
  const opensRegistration = useRef(autoOpenRegister);
  const openRegistration = useEffectEvent(register);
  useEffect(() => {
    if (!opensRegistration.current) return;
    opensRegistration.current = false;
    void openRegistration();
  }, []);

  async function goOn() {
    // Who is new hears it here, not after a password that they don't have. Whoever knows better goes on.
    if (known === null) {
      const isKnown = await whileLoading(withinTime(check(), PATIENCE_MS).catch(() => null));
      if (isKnown === false) return;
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
          void run(goOn);
        }}
      >
        <AccountFields
          account={account}
          onChange={setAccount}
          onTabChange={(accountType) => setAccount({ ...account, accountType })}
          problem={isNew ? t('authentication_accountNotExists') : undefined}
          onLeave={check}
          onSuggestionsChange={setHasSuggestions}
        />
        <Button
          type="submit"
          label={t('authentication_nextStep')}
          disabled={!isComplete(account)}
          loading={isBusy}
          className="mt-6"
        />
        {isNew && (
          <Button
            kind="tonal"
            label={t('authentication_registerNow')}
            onClick={register}
            className="mt-3"
          />
        )}
      </form>
      <OutsideSignInRow />
    </FormPage>
  );
}
