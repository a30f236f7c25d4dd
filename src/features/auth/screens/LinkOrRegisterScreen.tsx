import type { ThirdPartyService } from '@/data/auth';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { FormPage, PageTitle } from '../frame/FormPage';

interface LinkOrRegisterScreenProps {
  readonly pendingToken: string;
  readonly thirdAuthType: ThirdPartyService;
  readonly email: string | null;
}

/** Shown after a sign-in with Google, Telegram or Apple if no account is linked yet. */
export function LinkOrRegisterScreen({ email, ...identity }: LinkOrRegisterScreenProps) {
  const t = useText();

  function register() {
    // Apple can hide the user's email address behind one that forwards to it, so let them type
    // their own.
    if (email && identity.thirdAuthType !== 'apple') {
      void push('/authEmailRegisterThirdScreen', { ...identity, email });
    } else {
      void push('/authRegisterThirdScreen', identity);
    }
  }

  return (
    <FormPage>
      <PageTitle
        title={t('authentication_bindAccount')}
        description={t('authentication_bindTembix')}
      />
      <div className="mt-4 space-y-3">
        <Button label={t('authentication_createAccount')} onClick={register} />
        <Button
          kind="tonal"
          label={t('authentication_bindAccount1')}
          onClick={() => push('/authLoginThirdScreen', identity)}
        />
      </div>
    </FormPage>
  );
}
