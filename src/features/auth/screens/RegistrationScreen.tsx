import { useState } from 'react';
import { pushUnlessCurrent, returnToPageBefore, usePage } from '@/navigation';
import { signInForm } from '@/session';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { type Account, emptyAccount } from '../account/Account';
import { FormPage, PageTitle } from '../frame/FormPage';
import { SignInHeader } from '../frame/SignInHeader';
import { beginRegistration } from '../registration/beginRegistration';
import { RegistrationCodeStep } from '../registration/RegistrationCodeStep';
import { type RegistrationEntries, RegistrationForm } from '../registration/RegistrationForm';
import { ThirdPartySignInRow } from '../thirdParty/ThirdPartySignInRow';

interface RegistrationScreenProps {
  /**
   * Whether going back leads to the sign-in page below. False if that page was only opened to show
   * the registration; going back then closes both.
   */
  readonly canBackLogin: boolean;
  /** Account that the user has already typed on the sign-in page. */
  readonly account: Account | null;
}

const EMPTY_ENTRIES: RegistrationEntries = {
  account: emptyAccount(),
  password: '',
  invitationCode: '',
  agreed: false,
};

export function RegistrationScreen({ canBackLogin, account }: RegistrationScreenProps) {
  const t = useText();
  const { close } = usePage();
  const [entries, setEntries] = useState({
    ...EMPTY_ENTRIES,
    account: account ?? EMPTY_ENTRIES.account,
  });
  const [hasSuggestions, setHasSuggestions] = useState(false);
  /**
   * Token of the registration once its form is accepted. Only the verification code is missing
   * then.
   */
  const [token, setToken] = useState<string | null>(null);

  const leave = () => (canBackLogin ? close() : returnToPageBefore('/login'));
  const goBack = () => (token === null ? leave() : setToken(null));
  useBackHandler(token !== null || !canBackLogin, goBack);

  function signIn(existing?: Account) {
    if (existing) signInForm.setState(existing);
    close();
    // If a link has opened this page, there may be no sign-in page below it.
    pushUnlessCurrent('/login', { loginPrefill: existing ?? null });
  }

  async function register() {
    const { account, password, invitationCode: invitedCode } = entries;
    setToken(await beginRegistration({ account, password, invitedCode }));
  }

  return (
    <FormPage
      bar={
        <NavigationBar
          onBack={goBack}
          trailing={
            <NavigationBarAction
              label={t('authentication_login')}
              onClick={() => signIn()}
              className="text-accent"
            />
          }
        />
      }
    >
      <SignInHeader folded={hasSuggestions} />
      {token !== null ? (
        <RegistrationCodeStep {...entries} token={token} />
      ) : (
        <>
          <PageTitle title={t('authentication_registerTitle')} />
          <RegistrationForm
            entries={entries}
            onChange={setEntries}
            onSubmit={register}
            onSignIn={signIn}
            onSuggestionsChange={setHasSuggestions}
          />
        </>
      )}
      <ThirdPartySignInRow />
    </FormPage>
  );
}
