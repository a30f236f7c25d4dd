/*
 * Renders one row of the order form from the view: a label, the amount that is still available,
 * and the quote currency. The amount is also the button that starts a transfer. The row keeps no
 * state of its own.
 */
import { ArrowLeftRight } from 'lucide-react';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openTransferOrOfferAccount } from '../openTransfer';
import type { FuturesFormProps } from './FuturesFormProps';

/** Money available for new positions. A tap opens the transfer to the futures account. */
export function AvailableRow({ view: { contract, conditions } }: FuturesFormProps) {
  const t = useText();
  const { quote, record } = contract;
  // Undefined until the conditions exist. The row then shows "--" before the currency and can
  // still be tapped.
  const available = conditions?.available;
  // A precision of 0 is kept, as only null and undefined fall back to 2.
  const decimals = record.coinResultVo?.marginCoinPrecision ?? 2;
  return (
    <LabelledValue
      size="small"
      label={t(conditions?.funds ? 'trade_trialAvailableAssets' : 'trade_available')}
      value={
        <PressableSurface
          onClick={() => openTransferOrOfferAccount(quote)}
          className="touch-target inline-flex items-center gap-1 rounded"
        >
          {`${available ? formatDecimal(available, decimals) : '--'} ${quote}`}
          <Icon icon={ArrowLeftRight} size={12} className="text-accent" />
        </PressableSurface>
      }
    />
  );
}
