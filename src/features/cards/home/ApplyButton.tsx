import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';
import { CARD_TOUR } from '@/views/cards';
import { useApplyForCard } from './useApplyForCard';

interface ApplyButtonProps {
  /** Text key of the label. */
  readonly label: string;
  /** Whether a tap does nothing. Used during the tour for new users. */
  readonly isPreview?: boolean;
}

/** Opens the card shop. */
export function ApplyButton({ label, isPreview = false }: ApplyButtonProps) {
  const t = useText();
  const { apply, isBusy } = useApplyForCard();
  return (
    <TourStep
      group={CARD_TOUR}
      order={3}
      radius={10}
      card={(tour) => (
        <TourCard tour={tour} title={t('assets_introStep3Title')}>
          {t('assets_introStep3Content')}
        </TourCard>
      )}
    >
      <Button label={t(label)} loading={isBusy} onClick={isPreview ? () => {} : apply} />
    </TourStep>
  );
}
