import { useQuery, useQueryClient } from '@tanstack/react-query';
import { CircleCheckBig, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useVerificationMethods } from '@/data/security';
import { isActionPending, untilNotPending } from '@/data/sending';
import { isPageOpen, push, returnToPageBefore, usePage } from '@/navigation';
import { currentSession } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IllustratedMessage } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { AuthenticatorQrCode } from '../authenticator/AuthenticatorQrCode';
import { authenticatorKeyQuery } from '../authenticator/authenticatorKeyQuery';
import { AUTHENTICATOR_ACTION_KEY, bindAuthenticator } from '../authenticator/bindAuthenticator';
import {
  type AuthenticatorKey,
  deleteAuthenticatorKey,
  storeAuthenticatorKey,
  storedAuthenticatorKey,
} from '../authenticator/storedAuthenticatorKey';

const PAGE = '/googleVerificationBindUpdate';

interface AuthenticatorKeyScreenProps {
  /** False for the first authenticator of an account. */
  readonly isChange: boolean;
}

export function AuthenticatorKeyScreen(props: AuthenticatorKeyScreenProps) {
  const t = useText();
  const { hasAuthenticator } = useVerificationMethods();
  // A reload loses `props.isChange`, but a stored key shows that this is a change. Without an
  // authenticator it can't be one, as there is no old code to enter. While an authenticator is
  // being linked, the page shows only its stored key, and never creates another.
  const [isChange] = useState(
    () =>
      hasAuthenticator &&
      (storedAuthenticatorKey(currentSession(), { isChange: true }) !== null ||
        (props.isChange && !isActionPending(AUTHENTICATOR_ACTION_KEY))),
  );
  /**
   * The first authenticator may have been linked after the user left this page, or on another
   * device.
   */
  const isLinked = hasAuthenticator && !isChange;
  const [visitId] = useState(() => crypto.randomUUID());
  const client = useQueryClient();
  const { closed } = usePage();
  const keyQuery = authenticatorKeyQuery({ isChange, visitId });
  const query = useQuery({ ...keyQuery, enabled: !isLinked });
  const { data: key } = query;

  const { queryKey } = keyQuery;
  useEffect(() => {
    // Waits for `closed` instead of returning a cleanup function, which would also run when another
    // page covers this one. That page still needs the key.
    const session = currentSession();
    void closed.then(async () => {
      client.removeQueries({ queryKey });
      // A user who returns while the key is being linked must see the same one.
      await untilNotPending(AUTHENTICATOR_ACTION_KEY);
      if (!isPageOpen(PAGE)) deleteAuthenticatorKey(session);
    });
  }, [client, closed, queryKey]);

  async function continueWithKey(binding: AuthenticatorKey) {
    if (isChange) return void push('/googleVerificationChange', { binding });
    const isStillHere = createStillHereCheck();
    storeAuthenticatorKey(currentSession(), binding, { isChange });
    if ((await bindAuthenticator(binding)) && isStillHere())
      returnToPageBefore('/googleVerification');
  }
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_secureBindingGa')} />}
      footer={
        !isLinked && (
          <Button label={t('mine_nextStep')} onClick={key && (() => continueWithKey(key))} />
        )
      }
    >
      {isLinked ? (
        <IllustratedMessage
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
      <AuthenticatorQrCode authenticator={authenticator} />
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
