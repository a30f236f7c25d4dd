import { useQuery } from '@tanstack/react-query';
import { Eye, EyeOff } from 'lucide-react';
import { useState } from 'react';
import { HIDDEN_AMOUNT } from '@/data/assets/display';
import type { CopyResultQuery } from '@/data/copying/copies';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { signedValueColour } from '@/ui-kit/theme/priceColours';

const FIGURES = [
  { name: 'realizedPnl', label: 'trade_realizedPnl' },
  { name: 'unrealizedPnl', label: 'trade_unPnl' },
  { name: 'totalPnl', label: 'trade_totalPnl' },
  { name: 'netPnl', label: 'trade_netPnl' },
] as const;

interface CopyEarningsProps {
  readonly of: CopyResultQuery;
}

/** The user's profit and loss from copying one lead trader, or all of them. */
export function CopyEarnings({ of: query }: CopyEarningsProps) {
  const t = useText();
  const [isHidden, setHidden] = useState(false);
  return (
    <section className="py-2">
      <div className="mb-2 flex items-center gap-2">
        <h2 className="font-medium text-14">{t('trade_myCopyEarn')}</h2>
        <IconButton
          icon={isHidden ? EyeOff : Eye}
          size="small"
          label={t('trade_hideAmounts')}
          aria-pressed={isHidden}
          onClick={() => setHidden(!isHidden)}
          className="text-tertiary"
        />
      </div>
      <LoadState
        compact
        of={useQuery(query)}
        loading={<SkeletonBlock className="h-22 w-full rounded-xl" />}
      >
        {(result) => (
          <LabelledValueGrid
            columns={2}
            figures={FIGURES.map(({ name, label }) => {
              const amount = result[name];
              const text = amount === null ? '--' : formatDecimal(amount, 2);
              return {
                label: `${t(label)} (USDT)`,
                value: isHidden ? HIDDEN_AMOUNT : text,
                valueClassName: `font-bold text-14 ${isHidden ? '' : signedValueColour(text, 'text-primary')}`,
              };
            })}
          />
        )}
      </LoadState>
    </section>
  );
}
