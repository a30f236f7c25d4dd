import { useState } from 'react';
import type { TradePreference } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { DonutChart } from '@/ui-kit/DonutChart/DonutChart';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { signedValueProps } from '../../figures/signedValueProps';
import { findMostTraded, listFavouriteCoins } from './favouriteCoins';

const colourOf = (index: number) => `var(--color-part-${index + 1})`;
const percent = (share: string) => `${formatDecimal(share, 2)}%`;

const COLUMNS = 'grid grid-cols-[minmax(0,5fr)_4fr_3fr_minmax(0,6fr)] items-center gap-2 px-2';

interface TradePreferencesProps {
  readonly entries: readonly TradePreference[];
  /** Placeholder for profits that the exchange doesn't send. */
  readonly missing: string;
}

/**
 * Coins that a lead trader trades most, as a ring chart and a table. Tapping a coin in either shows
 * its figures inside the ring.
 */
export function TradePreferences({ entries, missing }: TradePreferencesProps) {
  const t = useText();
  const [selectedName, setSelectedName] = useState<string | null>(null);
  const coins = listFavouriteCoins(entries);
  const selected = coins.find(({ coinName }) => coinName === selectedName) ?? findMostTraded(coins);
  if (!selected) return <EmptyState compact className="py-12" />;
  const profit = signedValueProps(selected.profitAmount, { missing });
  return (
    <>
      <div className="flex justify-center py-4">
        <DonutChart
          label={t('trade_leadPreference')}
          size={220}
          thickness={19}
          segments={coins.map(({ coinName, percentage }, index) => ({
            name: coinName,
            value: Number(percentage),
            colour: colourOf(index),
          }))}
          selected={selected.coinName}
          onSelect={setSelectedName}
        >
          <div className="relative text-center text-11">
            <p className="font-medium text-12">{selected.coinName}</p>
            <p className="text-secondary">
              {t('trade_numOptionTimes', { times: selected.tradeCount ?? '--' })}
            </p>
            <p className="font-bold text-18 tabular-nums">{percent(selected.percentage)}</p>
            <p className={`font-medium tabular-nums ${profit.valueClassName}`}>
              <bdi>{profit.value}</bdi>
            </p>
          </div>
        </DonutChart>
      </div>
      <div className={`${COLUMNS} min-h-8 text-11 text-secondary`}>
        <span>{t('trade_trialCoin')}</span>
        <span className="text-end">{t('assets_percentage')}</span>
        <span className="text-end">{t('trade_optionTimes')}</span>
        <span className="text-end">{t('trade_pnlAmount')}</span>
      </div>
      {coins.map(({ coinName, percentage, tradeCount, profitAmount }, index) => {
        const { value, valueClassName } = signedValueProps(profitAmount, { missing });
        return (
          <ChoiceButton
            key={coinName}
            selected={coinName === selected.coinName}
            onClick={() => setSelectedName(coinName)}
            className={`${COLUMNS} min-h-11 w-full rounded-xl text-12 tabular-nums`}
          >
            <span className="flex min-w-0 items-center gap-1.5 font-medium">
              <span
                style={{ background: colourOf(index) }}
                className="size-2 shrink-0 rounded-xs"
              />
              <span className="truncate">{coinName}</span>
            </span>
            <span className="text-end">{percent(percentage)}</span>
            <span className="text-end">{tradeCount ?? '--'}</span>
            <ShrinkText min={8} className={`text-end ${valueClassName}`}>
              {value}
            </ShrinkText>
          </ChoiceButton>
        );
      })}
    </>
  );
}
