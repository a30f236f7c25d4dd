/*
 * Lists the realised profit and the amounts behind it in a tip, each as signed money followed by
 * the margin coin. Callers can replace the title, the explanation and the text for unknown
 * amounts. The figures are displayed as the position carries them; nothing is added up here.
 */
import type { FuturesPosition } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters } from '../labels/contractFormatters';

/**
 * Just the fields that are read, so that callers can pass something other than a complete
 * `FuturesPosition`.
 */
type RealisedAmounts = Pick<
  FuturesPosition,
  'symbol' | 'marginCoin' | 'profitRealizedAmount' | 'closeProfit' | 'capitalFee' | 'tradeFee'
>;

interface ExplanationTexts {
  readonly title?: string;
  readonly explanation?: string;
  /** Text for amounts that aren't known. */
  readonly missing?: string | undefined;
}

/**
 * Sets the order of the rows, with the total first. `as const` keeps each `part` a literal type,
 * which lets `position[part]` type-check.
 */
const PARTS = [
  { part: 'profitRealizedAmount', text: 'trade_realizedPnl' },
  { part: 'closeProfit', text: 'trade_closePnl' },
  { part: 'capitalFee', text: 'trade_fundingFee' },
  { part: 'tradeFee', text: 'trade_positionRealPnlTradeFee' },
] as const;

/** Shows how the realised profit of a position is made up. */
export function explainRealisedProfit(position: RealisedAmounts, texts: ExplanationTexts = {}) {
  const format = contractFormatters(findSymbol('future', position.symbol), texts.missing);
  const {
    title = l10nTranslate('trade_positionRealPnlDetails'),
    explanation = l10nTranslate('trade_positionRealPnlDetailsTips'),
  } = texts;
  return showTip({
    title,
    message: (
      <>
        {PARTS.map(({ part, text }) => {
          // The same text supplies the figure and its colour, so the two can't disagree about the
          // sign.
          const value = format.signedMoney(tryParseDecimal(position[part]));
          return (
            <LabelledValue
              key={part}
              label={l10nTranslate(text)}
              value={`${value} ${position.marginCoin}`}
              valueClassName={signedValueColour(value, 'text-primary')}
            />
          );
        })}
        <p className="mt-3 text-12 text-tertiary">{explanation}</p>
      </>
    ),
  });
}
