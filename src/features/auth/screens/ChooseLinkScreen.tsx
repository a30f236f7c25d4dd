/*
 * Offers two ways on after a third-party sign-in: create a new account or link an existing one.
 * Both pass on `pendingToken` and `thirdAuthType` as they came, and nothing is sent from here.
 */
import type { OutsideService } from '@/data/auth';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { FormPage, PageTitle } from '../frame/FormPage';

interface ChooseLinkScreenProps {
  readonly pendingToken: string;
  readonly thirdAuthType: OutsideService;
  /**
   * Null or empty means that there is no address to offer, so the registration page asks for one.
   */
  readonly email: string | null;
}

/** For somebody whom Google, Telegram or Apple knows and the exchange doesn't yet. */
export function ChooseLinkScreen({ email, ...identity }: ChooseLinkScreenProps) {
  const t = useText();

  function register() {
    // The address that Apple gives may be one that only forwards.
    if (email && identity.thirdAuthType !== 'apple') {
      void push('/authEmailRegisterThirdScreen', { ...identity, email });
    } else {
      // Without `email` in the parameters, the registration page shows an input instead of a fixed
      // address.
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
