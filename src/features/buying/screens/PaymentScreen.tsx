import { UserRoundX } from 'lucide-react';
import { useState } from 'react';
import { type PageArguments, usePage } from '@/navigation';
import { buildSettings } from '@/platform/config';
import { isNativeShell } from '@/platform/shell';
import { useSession } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { StateView } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { OutsidePage, VisitFrame } from '@/views/webPages';
import { identityFrameScript } from '../payment/identityFrameScript';
import { useOpenPayment } from '../payment/openPayment';

/** Where the provider takes the money. It learns nothing from the app. */
export function PaymentScreen({ url, endsAt, uid }: PageArguments<'/buyCryptoPayScreen'>) {
  const t = useText();
  const { close } = usePage<'/buyCryptoPayScreen'>();
  const [wasOpened, setWasOpened] = useState(false);
  const isOwner = useSession((session) => session.uid) === uid;
  useOpenPayment(isOwner);
  if (!isOwner) return <OfAnotherUser />;
  if (isNativeShell()) {
    const { paymentHost: deviceHost, identityCheckHost } = buildSettings;
    const script = identityFrameScript(deviceHost, identityCheckHost);
    return (
      <VisitFrame
        testId="buy-crypto-payment"
        url={url}
        visit={{ endsAt, visitor: uid, ...(deviceHost && { deviceHost, script }) }}
        onLeave={(address) => close(address !== null || undefined)}
      />
    );
  }
  return (
    <OutsidePage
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

function OfAnotherUser() {
  const t = useText();
  const { close } = usePage();
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_goToPay')} />}
      footer={<Button label={t('common_confirm')} onClick={() => close()} />}
    >
      <StateView
        className="py-24"
        picture={<Icon icon={UserRoundX} size={40} className="text-tertiary" />}
        text={t('buying_otherUser')}
      />
    </PageFrame>
  );
}
