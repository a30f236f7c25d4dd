import type { Contract } from '@/data/futures/account';
import { localizeDecimalPoint } from '@/lib/numbers';
import { useText } from '@/texts';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFigures, NONE, signedPercentText } from '../labels/contractFigures';
import { type Aimed, earlierLiquidation, outcomeOf, type TargetEntry } from './TargetEntry';

interface TargetSentenceProps {
  readonly entry: TargetEntry;
  readonly aimed: Aimed;
  readonly contract: Contract;
}

/** Stands in the sentence where a number belongs, whatever the order of a language. */
const mark = (place: number) => `\u{E000}${place}\u{E000}`;
const MARKS = /\u{E000}(\d)\u{E000}/u;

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
  const numbers = [
    entry.triggerPrice ? localizeDecimalPoint(entry.triggerPrice) : NONE,
    `${money} ${contract.quote}`,
    signedPercentText(share),
  ];
  const sentence = t('trade_tpSlTips', {
    basis: entry.basis,
    price: mark(0),
    type: entry.price === null ? 'market' : 'limit',
    profit: mark(1),
    share: mark(2),
  });
  return (
    <p className={`text-12 text-secondary ${entry.triggerPrice ? '' : 'invisible'}`}>
      {sentence.split(MARKS).map((part, place) => {
        // Every second part is the place of a number.
        if (place % 2 === 0) return part;
        const isPrice = part === '0';
        const colour = isPrice ? '' : signedValueColour(money);
        return (
          <bdi key={part} className={`font-semibold tabular-nums ${colour || 'text-primary'}`}>
            {numbers[Number(part)]}
          </bdi>
        );
      })}
    </p>
  );
}
