import { MonitorSmartphone, X } from 'lucide-react';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { sendAndTell } from '@/views/sending';
import { signingBrowserIn } from '../queries';

interface ScanLoginScreenProps {
  readonly qrcodeId: string;
  readonly ipAddress: string;
  readonly equipment: string;
}

/** Asks whether the browser that showed the scanned code may be signed in. */
export function ScanLoginScreen({ qrcodeId, ipAddress, equipment }: ScanLoginScreenProps) {
  const t = useText();
  const { close } = usePage();

  async function confirm() {
    const placed = t('authentication_operationSuccessful');
    const outcome = await sendAndTell(signingBrowserIn(qrcodeId), { placed });
    if (outcome?.kind === 'placed') close();
  }

  return (
    <PageFrame
      bar={
        <NavigationBar
          leading={null}
          trailing={
            <IconButton icon={X} label={t('kit_close')} onClick={() => close()} data-way-out />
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
            data-way-out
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
          <LabelFigure wraps label="IP" value={ipAddress} />
          <LabelFigure wraps label={t('authentication_device')} value={equipment} />
        </Card>
      </div>
    </PageFrame>
  );
}
