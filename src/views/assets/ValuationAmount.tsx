/*
 * Shows one total in the chosen valuation currency, next to a menu that changes this choice. The
 * choice is shared state rather than a prop, so selecting an entry renders the amount again with
 * the other value and its number of decimals.
 */
import { ChevronDown } from 'lucide-react';
import {
  formatBalance,
  HIDDEN_AMOUNT,
  setValuationCurrency,
  useAmountsHidden,
  useValuationCurrency,
  VALUATION_CURRENCIES,
} from '@/data/assets/display';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SplitAmount } from './SplitAmount';

/**
 * Both values come from the caller, and nothing is converted here.
 */
interface ValuationAmountProps {
  /** The same amount in both coins. Null or undefined while it isn't known. */
  readonly usdt: string | null | undefined;
  readonly btc: string | null | undefined;
}

/** Total in the currency that the user has chosen, with a menu to change that currency. */
export function ValuationAmount({ usdt, btc }: ValuationAmountProps) {
  const isHidden = useAmountsHidden();
  const { currency, decimals } = useValuationCurrency();
  // Hiding takes precedence over the value, even one that isn't known yet. BTC selects `btc`, and
  // any other currency selects `usdt`.
  const text = isHidden ? HIDDEN_AMOUNT : formatBalance(currency === 'BTC' ? btc : usdt, decimals);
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
        entries={VALUATION_CURRENCIES.map((option) => ({
          label: option,
          selected: option === currency,
          // Changes the shared choice, so other totals that use it switch too.
          onSelect: () => setValuationCurrency(option),
        }))}
      />
    </div>
  );
}
