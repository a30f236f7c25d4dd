/*
 * Shows the strategy of the futures order being entered, as a row that opens a dialog for choosing
 * another one. The strategy comes from the account data and not from the form, which only decides
 * whether the row appears.
 */
import { ChevronDown } from 'lucide-react';
import { useOrderStrategy } from '@/data/futuresAccount';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseStrategy } from '../settings/chooseStrategy';
import { isAtMarket } from './FuturesOrderForm';
import type { FormProps } from './formProps';

/** How long the order waits. One that takes the market's price doesn't. */
export function StrategyRow({ form: { form } }: FormProps) {
  const t = useText();
  const strategy = useOrderStrategy();
  // Must stay below both hooks: React needs the same hooks in each render, and the user can switch
  // between a market and a limit order while the row is mounted.
  if (isAtMarket(form) || form.usesBestPrice) return null;
  return (
    <PressableSurface
      aria-haspopup="dialog"
      onClick={() => chooseStrategy(strategy)}
      className="touch-target flex h-5 items-center justify-between gap-2 rounded text-11 text-secondary"
    >
      {t('trade_advSet')}
      <span className="flex shrink-0 items-center gap-0.5 text-primary">
        {strategy}
        <Icon icon={ChevronDown} size={12} className="text-tertiary" />
      </span>
    </PressableSurface>
  );
}
