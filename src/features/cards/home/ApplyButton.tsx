import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';
import { CARD_TOUR } from '@/views/cards';
import { useApply } from './useApply';

interface ApplyButtonProps {
  /** The key of its text. */
  readonly label: string;
  /** It leads nowhere while newcomers are led around. */
  readonly isPreview?: boolean;
}

/** Leads to the shop. */
export function ApplyButton({ label, isPreview = false }: ApplyButtonProps) {
  const t = useText();
  const { apply, isBusy } = useApply();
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
