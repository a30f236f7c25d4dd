import { ChevronDown } from 'lucide-react';
import {
  chooseValuationCurrency,
  formatBalance,
  HIDDEN_AMOUNT,
  useAmountsHidden,
  useValuation,
  VALUATION_CURRENCIES,
} from '@/data/assetDisplay';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

interface ValuationAmountProps {
  /** The same sum in both; null and undefined while it isn't known. */
  readonly usdt: string | null | undefined;
  readonly btc: string | null | undefined;
}

/** A total in the coin that the user counts in, and the choice of another one. */
export function ValuationAmount({ usdt, btc }: ValuationAmountProps) {
  const isHidden = useAmountsHidden();
  const { currency, places } = useValuation();
  const text = isHidden ? HIDDEN_AMOUNT : formatBalance(currency === 'BTC' ? btc : usdt, places);
  const point = text.search(/[.,٫]\d*$/);
  const [whole, fraction] = point < 0 ? [text, ''] : [text.slice(0, point), text.slice(point)];
  return (
    <div className="flex items-baseline gap-1.5">
      <ShrinkText min={18} className="font-bold text-32 tabular-nums">
        {whole}
        <span className="font-medium text-24 text-secondary">{fraction}</span>
      </ShrinkText>
      <PopupMenu
        align="start"
        trigger={
          <PressableSurface className="touch-target flex shrink-0 items-center rounded font-medium text-14">
            {currency}
            <Icon icon={ChevronDown} size={16} className="text-secondary" />
          </PressableSurface>
        }
        entries={VALUATION_CURRENCIES.map((one) => ({
          label: one,
          selected: one === currency,
          onSelect: () => chooseValuationCurrency(one),
        }))}
      />
    </div>
  );
}
