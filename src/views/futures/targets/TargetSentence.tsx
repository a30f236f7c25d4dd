import type { Contract } from '@/data/futures/account';
import { localizeDecimalPoint } from '@/lib/numbers';
import { RichText, useText } from '@/texts';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFigures, NONE, signedPercentText } from '../labels/contractFigures';
import { type Aimed, earlierLiquidation, outcomeOf, type TargetEntry } from './TargetEntry';

interface TargetSentenceProps {
  readonly entry: TargetEntry;
  readonly aimed: Aimed;
  readonly contract: Contract;
}

/** Says in words when the target fires and what it brings. Its place is kept until there is a price. */
export function TargetSentence({ entry, aimed, contract }: TargetSentenceProps) {
  const t = useText();
  const figures = contractFigures(contract);
  const liquidation = earlierLiquidation(entry, aimed);
  if (liquidation) {
    const price = `${figures.price(liquidation)} ${contract.quote}`;
    return <p className="text-12 text-warning">{t('trade_liquidatedBefore', { price })}</p>;
  }
  const { profit, share } = outcomeOf(entry, aimed);
  const money = figures.signedMoney(profit);
  const number = (text: string, colour = '') => (
    <bdi className={`font-semibold tabular-nums ${colour || 'text-primary'}`}>{text}</bdi>
  );
  const price = entry.triggerPrice ? localizeDecimalPoint(entry.triggerPrice) : NONE;
  return (
    <p className={`text-12 text-secondary ${entry.triggerPrice ? '' : 'invisible'}`}>
      <RichText
        of="trade_tpSlTips"
        values={{
          basis: entry.basis,
          price: number(price),
          type: entry.price === null ? 'market' : 'limit',
          profit: number(`${money} ${contract.quote}`, signedValueColour(money)),
          share: number(signedPercentText(share), signedValueColour(money)),
        }}
      />
    </p>
  );
}
