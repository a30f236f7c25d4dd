import { EARN_CONSENT, earnConsent } from '@/data/earn';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { sendAndTell } from '@/views/sending';

interface ConsentButtonsProps {
  readonly onAgreed: () => void;
  readonly onLater: () => void;
}

export function ConsentButtons({ onAgreed, onLater }: ConsentButtonsProps) {
  const t = useText();
  const isSending = useIsSending(EARN_CONSENT);
  const agree = async () => {
    const outcome = await sendAndTell(earnConsent());
    if (outcome?.kind === 'placed') onAgreed();
  };
  return (
    <div className="space-y-3">
      <Button label={t('assets_consentConfirmationOpenNow')} loading={isSending} onClick={agree} />
      <Button
        data-way-out
        kind="outlined"
        label={t('assets_consentConfirmationOpenLater')}
        onClick={onLater}
      />
    </div>
  );
}
