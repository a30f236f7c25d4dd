/*
 * Offers the two answers to the consent question and sends the agreement itself, while the caller
 * decides what happens next through the two callbacks.
 */
import { EARN_CONSENT_KEY, giveEarnConsentAction } from '@/data/earn';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { sendAndShowOutcome } from '@/views/sending';

interface ConsentButtonsProps {
  readonly onAgreed: () => void;
  readonly onLater: () => void;
}

export function ConsentButtons({ onAgreed, onLater }: ConsentButtonsProps) {
  const t = useText();
  const isSending = useIsSending(EARN_CONSENT_KEY);
  const agree = async () => {
    const outcome = await sendAndShowOutcome(giveEarnConsentAction());
    // Calls `onAgreed` only once the consent was placed. After any other outcome the buttons
    // remain, and the user can try again or choose later.
    if (outcome?.kind === 'placed') onAgreed();
  };
  return (
    <div className="space-y-3">
      <Button label={t('assets_consentConfirmationOpenNow')} loading={isSending} onClick={agree} />
      <Button
        data-leave-button
        kind="outlined"
        label={t('assets_consentConfirmationOpenLater')}
        onClick={onLater}
      />
    </div>
  );
}
