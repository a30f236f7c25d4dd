/*
 * Takes the user to the provider's payment page and reports the outcome through close. First it
 * compares the signed-in account with the one the payment was made for, and shows only a notice if
 * they differ. In the native shell the page is embedded, together with the script that fits its
 * identity check to the screen. Elsewhere the user gets a link to open and a button to finish.
 */
import { UserRoundX } from 'lucide-react';
import { useState } from 'react';
import { type ScreenProps, usePage } from '@/navigation';
import { buildSettings } from '@/platform/config';
import { isNativeShell } from '@/platform/shell';
import { useSession } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { IllustratedMessage } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ExternalLinkPage, ThirdPartyPageFrame } from '@/views/webPages';
import { identityFrameScript } from '../payment/identityFrameScript';
import { useTrackOpenPayment } from '../payment/interruptedPayment';

/** Shows the provider's payment page, which gets no data from the app. */
export function PaymentScreen({ url, endsAt, uid }: ScreenProps<'/buyCryptoPayScreen'>) {
  const t = useText();
  const { close } = usePage<'/buyCryptoPayScreen'>();
  const [wasOpened, setWasOpened] = useState(false);
  // Follows the session, so the notice replaces the payment page if the account changes while it
  // is open.
  const isOwner = useSession((session) => session.uid) === uid;
  // Has to stay above the early returns, since hooks must run on every render. It gets isOwner so
  // that another account's payment isn't marked as open.
  useTrackOpenPayment(isOwner);
  if (!isOwner) return <OtherAccountNotice />;
  if (isNativeShell()) {
    // The script and its host are passed on only if paymentHost is set.
    const { paymentHost, identityCheckHost } = buildSettings;
    const script = identityFrameScript(paymentHost, identityCheckHost);
    return (
      <ThirdPartyPageFrame
        testId="buy-crypto-payment"
        url={url}
        visit={{ endsAt, visitor: uid, ...(paymentHost && { deviceHost: paymentHost, script }) }}
        // `finalUrl` is null if the user left before the provider redirected back to the app.
        onLeave={(finalUrl) => close(finalUrl === null ? undefined : true)}
      />
    );
  }
  // Here the app doesn't learn how the payment ended: the button closes with true whether or not
  // the link was opened, and merely becomes more prominent after opening.
  return (
    <ExternalLinkPage
      title={t('assets_goToPay')}
      url={url}
      note={t('buying_payOutside')}
      onOpen={() => setWasOpened(true)}
      footer={
        <Button
          kind={wasOpened ? 'filled' : 'outlined'}
          label={t('buying_seeOrders')}
          onClick={() => close(true)}
        />
      }
    />
  );
}

/**
 * Closes without a result, as when the user leaves the embedded page early.
 */
function OtherAccountNotice() {
  const t = useText();
  const { close } = usePage();
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_goToPay')} />}
      footer={<Button label={t('common_confirm')} onClick={() => close()} />}
    >
      <IllustratedMessage
        className="py-24"
        picture={<Icon icon={UserRoundX} size={40} className="text-tertiary" />}
        text={t('buying_otherUser')}
      />
    </PageFrame>
  );
}
