import { useQuery, useQueryClient } from '@tanstack/react-query';
import { CircleCheckBig, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useProtection } from '@/data/security';
import { isUnderWay, whenFree } from '@/data/sending';
import { isPageOpen, push, returnToPageBefore, usePage } from '@/navigation';
import { currentSession } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { StateView } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { authenticatorKeyQuery } from '../authenticator/authenticatorKey';
import { AUTHENTICATOR, bindAuthenticator } from '../authenticator/bindAuthenticator';
import { KeyPicture } from '../authenticator/KeyPicture';
import { type AuthenticatorKey, forgetKey, keepKey, keptKey } from '../authenticator/keptKey';

const PAGE = '/googleVerificationBindUpdate';

interface AuthenticatorKeyScreenProps {
  /** False for the first authenticator of an account. */
  readonly isChange: boolean;
}

export function AuthenticatorKeyScreen(props: AuthenticatorKeyScreenProps) {
  const t = useText();
  const { hasAuthenticator } = useProtection();
  // A reload doesn't bring the argument back, and nobody has a code of an authenticator that isn't there.
  // While one is on its way there is no other key than its own.
  const [isChange] = useState(
    () =>
      hasAuthenticator &&
      (keptKey(currentSession(), true) !== null || (props.isChange && !isUnderWay(AUTHENTICATOR))),
  );
  /** The first one may have been linked after its page was left, or elsewhere. */
  const isLinked = hasAuthenticator && !isChange;
  const [visit] = useState(() => crypto.randomUUID());
  const client = useQueryClient();
  const { closed } = usePage();
  const wanted = authenticatorKeyQuery(isChange, visit);
  const query = useQuery({ ...wanted, enabled: !isLinked });
  const { data: key } = query;

  const { queryKey } = wanted;
  useEffect(() => {
    // A page on top of this one needs the key: it goes with this one.
    const session = currentSession();
    void closed.then(async () => {
      client.removeQueries({ queryKey });
      // As long as it is being linked, who comes back sees no other.
      await whenFree(AUTHENTICATOR);
      if (!isPageOpen(PAGE)) forgetKey(session);
    });
  }, [client, closed, queryKey]);

  async function goOn(binding: AuthenticatorKey) {
    if (isChange) return void push('/googleVerificationChange', { binding });
    const isHere = watchPlace();
    keepKey(currentSession(), isChange, binding);
    if ((await bindAuthenticator(binding)) && isHere()) returnToPageBefore('/googleVerification');
  }
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_secureBindingGa')} />}
      footer={!isLinked && <Button label={t('mine_nextStep')} onClick={key && (() => goOn(key))} />}
    >
      {isLinked ? (
        <StateView
          picture={<Icon icon={CircleCheckBig} size={64} className="text-success" />}
          text={t('security_authenticatorLinked')}
          className="py-16"
        />
      ) : (
        <LoadState of={query}>{(loaded) => <KeyToCopy authenticator={loaded} />}</LoadState>
      )}
    </PageFrame>
  );
}

function KeyToCopy({ authenticator }: { readonly authenticator: AuthenticatorKey }) {
  const t = useText();
  const { googleKey } = authenticator;
  return (
    <div className="flex flex-col items-center gap-4 py-5 text-center text-14">
      <p className="text-balance text-secondary">{t('mine_secureBindGaTips3')}</p>
      <KeyPicture authenticator={authenticator} />
      <PressableSurface
        onClick={() => copyAndConfirm(googleKey)}
        aria-label={`${t('security_copyKey')} ${googleKey}`}
        className="flex min-h-13 w-full items-center gap-3 rounded-xl bg-surface px-4 py-3 text-start"
      >
        <span dir="ltr" className="wrap-anywhere min-w-0 flex-1 font-medium tracking-wide">
          {googleKey.replace(/(.{4})(?=.)/g, '$1 ')}
        </span>
        <Icon icon={Copy} size={18} className="text-secondary" />
      </PressableSurface>
      <p className="text-secondary">{t('mine_secureBindGaTips4')}</p>
      <p className="text-balance text-12 text-warning">{t('mine_secureBindGaTips5')}</p>
    </div>
  );
}
