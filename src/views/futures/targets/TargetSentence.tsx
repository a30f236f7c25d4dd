/*
 * Renders one line of text below the fields of a target, in one of two forms. If
 * `liquidationBeforeTarget` returns a price, a warning with that price replaces the whole
 * sentence. Otherwise the sentence is filled with the trigger price and the results of
 * `targetProfitOf`.
 */
import type { Contract } from '@/data/futures/account';
import { localizeDecimalPoint } from '@/lib/numbers';
import { RichText, useText } from '@/texts';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, NONE, signedPercentText } from '../labels/contractFormatters';
import {
  liquidationBeforeTarget,
  type TargetEntry,
  type TargetScope,
  targetProfitOf,
} from './TargetEntry';

interface TargetSentenceProps {
  readonly entry: TargetEntry;
  readonly scope: TargetScope;
  readonly contract: Contract;
}

/**
 * Explains when the target is triggered, and what profit results. Takes up its space even without a
 * price, so that the form doesn't move.
 */
export function TargetSentence({ entry, scope, contract }: TargetSentenceProps) {
  const t = useText();
  const format = contractFormatters(contract);
  const liquidation = liquidationBeforeTarget(entry, scope);
  if (liquidation) {
    const price = `${format.price(liquidation)} ${contract.quote}`;
    return <p className="text-12 text-warning">{t('trade_liquidatedBefore', { price })}</p>;
  }
  const { profit, returnRate } = targetProfitOf(entry, scope);
  const money = format.signedMoney(profit);
  // `bdi` isolates each figure from the direction of the surrounding text, so that signs and units
  // keep their place in a right-to-left sentence. Without a colour, the figure has the primary
  // one.
  const figure = (text: string, colour = '') => (
    <bdi className={`font-semibold tabular-nums ${colour || 'text-primary'}`}>{text}</bdi>
  );
  // An empty price becomes a placeholder, so the sentence is complete even while it is invisible.
  // An order type of `market` below means that the entry's own price is null; an empty string
  // there still counts as `limit`.
  const price = entry.triggerPrice ? localizeDecimalPoint(entry.triggerPrice) : NONE;
  return (
    <p className={`text-12 text-secondary ${entry.triggerPrice ? '' : 'invisible'}`}>
      <RichText
        of="trade_tpSlTips"
        values={{
          basis: entry.basis,
          price: figure(price),
          type: entry.price === null ? 'market' : 'limit',
          profit: figure(`${money} ${contract.quote}`, signedValueColour(money)),
          share: figure(signedPercentText(returnRate), signedValueColour(money)),
        }}
      />
    </p>
  );
}
