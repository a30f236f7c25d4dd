/*
 * Draws a donut chart and a table of the same shares, linked by one selection: pressing a row or
 * selecting a segment stores a coin name, and the centre of the donut then shows the texts of that
 * coin. The chart gets proportions as plain numbers, while the displayed texts are formatted from
 * the original strings and pass through the amount mask. Segments and rows take their colours from
 * the index in `shares`, which is why both must go through the list in the same order.
 */
import { useState } from 'react';
import { coinLabel, useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { DonutChart } from '@/ui-kit/DonutChart/DonutChart';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ExplainedTitle } from './ExplainedTitle';
import { partColour } from './partColour';
import type { CoinShare } from './profitQueries';

/** Name that the exchange uses for the sum of all smaller coins. */
const OTHERS = 'OTHERS';

interface CoinSharesProps {
  readonly title: string;
  /** Never empty. */
  readonly shares: readonly CoinShare[];
}

/** Distribution of an account's value among its coins. */
export function CoinShares({ title, shares }: CoinSharesProps) {
  const t = useText();
  const textsOf = useShareTexts();
  const isHidden = useAmountsHidden();
  // Null until the user selects a coin. Storing the name instead of the share keeps the selection
  // when a reload delivers new objects.
  const [selectedName, setSelectedName] = useState<string | null>(null);
  const percentOf = ({ proportion }: CoinShare) => toDecimalOrZero(proportion).toNumber();
  // `reduce` has no initial value and would throw on an empty array, hence the rule for `shares`.
  // The comparison is strict: with proportions of 40, 40 and 20, the first 40 wins.
  const largest = shares.reduce((one, other) => (percentOf(other) > percentOf(one) ? other : one));
  // The largest coin is selected before the first choice, and again if the chosen coin has left
  // the list.
  const selected = shares.find(({ coinName }) => coinName === selectedName) ?? largest;
  const selectedTexts = textsOf(selected);
  return (
    <section className="px-4 pt-8">
      <ExplainedTitle title={title} explanation={t('assets_spotDistributionTips')} />
      <div className="grid place-items-center py-6">
        <DonutChart
          label={title}
          size={230}
          thickness={19}
          hidden={isHidden}
          segments={shares.map((share, index) => ({
            name: share.coinName,
            value: percentOf(share),
            colour: partColour(index),
          }))}
          selected={selected.coinName}
          onSelect={setSelectedName}
        >
          <div className="flex flex-col items-center gap-0.5 text-12 text-secondary tabular-nums">
            <span>{coinLabel(selected.coinName)}</span>
            <span className="font-bold text-20 text-primary">{selectedTexts.amount}</span>
            <bdi>{selectedTexts.worth}</bdi>
            <span>{selectedTexts.percent}</span>
          </div>
        </DonutChart>
      </div>
      <div className="grid grid-cols-3 px-3 pb-1 text-12 text-tertiary">
        <span>{t('assets_coin')}</span>
        <span className="text-center">{t('assets_percentage')}</span>
        <span className="text-end">{t('assets_transferAmount')}</span>
      </div>
      {shares.map((share, index) => {
        const { amount, worth, percent } = textsOf(share);
        // `selected` is itself an element of `shares`, so comparing by identity is enough to find
        // its row.
        return (
          <PressableSurface
            key={share.coinName}
            aria-pressed={share === selected}
            onClick={() => setSelectedName(share.coinName)}
            className={`grid min-h-12 w-full grid-cols-3 items-center rounded-lg px-3 py-2 text-14 tabular-nums ${share === selected ? 'bg-surface' : ''}`}
          >
            <span className="flex min-w-0 items-center gap-1.5 text-start">
              <span
                style={{ background: partColour(index) }}
                className="size-2 shrink-0 rounded-full"
              />
              <span className="truncate font-medium">{coinLabel(share.coinName)}</span>
            </span>
            <span>{percent}</span>
            <span className="text-end">
              {amount}
              <bdi className="mt-0.5 block text-11 text-secondary">{worth}</bdi>
            </span>
          </PressableSurface>
        );
      })}
    </section>
  );
}

/**
 * Null means that the figure is unknown and gives "--". A zero with decimals, such as "0.000", is
 * shortened to "0".
 */
function compact(value: string | null): string {
  if (value === null) return '--';
  return toDecimalOrZero(value).isZero() ? '0' : formatCompact(value);
}

/**
 * Returns a function instead of texts, so that the hook runs once per render while the texts are
 * made for each row. The sum of the smaller coins gets no amount, because quantities of different
 * coins can't be added; its worth and percentage are still shown. `proportion` is already in
 * percent: "25.5" becomes "25.50%". Signs and units are added before masking, so the mask receives
 * the complete text.
 */
function useShareTexts() {
  const maskAmount = useAmountMask();
  return ({ coinName, allBalance, allUsdtValuatin, proportion }: CoinShare) => ({
    amount: maskAmount(coinName === OTHERS ? '--' : compact(allBalance)),
    worth: maskAmount(allUsdtValuatin === null ? '--' : `≈${compact(allUsdtValuatin)} USD`),
    percent: maskAmount(`${formatDecimal(proportion, 2, { mode: 'round' })}%`),
  });
}
