/*
 * Shows the address and device of a browser that waits to be signed in, and sends the confirmation
 * if the user agrees. The props come from openBrowserSignIn, which has looked the browser up
 * before it opens this page. On confirmation the scanned code becomes an action,
 * sendAndShowOutcome sends it, and the outcome decides whether the page closes. The other two
 * buttons close it without sending anything.
 */
import { MonitorSmartphone, X } from 'lucide-react';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { sendAndShowOutcome } from '@/views/sending';
import { browserSignInAction } from '../queries';

interface ScanLoginScreenProps {
  /**
   * Never displayed. The action sends it and signs it, so it must be exactly the text that was
   * scanned.
   */
  readonly qrcodeId: string;
  readonly ipAddress: string;
  readonly equipment: string;
}

/** Asks the user to confirm the sign-in of the browser whose code they have scanned. */
export function ScanLoginScreen({ qrcodeId, ipAddress, equipment }: ScanLoginScreenProps) {
  const t = useText();
  // Can take a result for whoever opened the page, as ScanScreen does with its text. The buttons
  // call it through arrow functions, so that no click event is passed as that result.
  const { close } = usePage();

  async function confirm() {
    const placed = t('authentication_operationSuccessful');
    const outcome = await sendAndShowOutcome(browserSignInAction(qrcodeId), { placed });
    // With another outcome, or none, the page stays open and the user can confirm again or leave.
    if (outcome?.kind === 'placed') close();
  }

  return (
    <PageFrame
      bar={
        <NavigationBar
          leading={null}
          trailing={
            <IconButton icon={X} label={t('kit_close')} onClick={() => close()} data-leave-button />
          }
        />
      }
      footer={
        <div className="space-y-3">
          <Button label={t('authentication_confirmLogin')} onClick={confirm} />
          <Button
            kind="tonal"
            label={t('authentication_cancel')}
            onClick={() => close()}
            data-leave-button
          />
        </div>
      }
    >
      <div className="flex min-h-full flex-col items-center justify-center gap-3 text-center">
        <span className="grid size-28 place-items-center rounded-full bg-fill text-accent">
          <Icon icon={MonitorSmartphone} size={56} />
        </span>
        <h1 className="mt-3 font-bold text-20">{t('authentication_scanConfirmLogin')}</h1>
        <p className="text-14 text-secondary">{t('authentication_scanLoginTembix')}</p>
        <Card className="mt-3 w-full px-4 py-2">
          <LabelledValue wraps label="IP" value={ipAddress} />
          <LabelledValue wraps label={t('authentication_device')} value={equipment} />
        </Card>
      </div>
    </PageFrame>
  );
}
