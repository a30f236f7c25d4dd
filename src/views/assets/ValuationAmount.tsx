import { ChevronDown } from 'lucide-react';
import {
  chooseValuationCurrency,
  formatBalance,
  HIDDEN_AMOUNT,
  useAmountsHidden,
  useValuation,
  VALUATION_CURRENCIES,
} from '@/data/assets/display';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SplitAmount } from './SplitAmount';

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
  return (
    <div className="flex items-baseline gap-1.5">
      <SplitAmount text={text} />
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
