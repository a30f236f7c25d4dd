import { useState } from 'react';
import { useCoinLabel } from '@/data/assets/display';
import type { AccountKind } from '@/lib/accountKinds';
import { type DateRange, endOfDay, lastMonths } from '@/lib/dates';
import { push } from '@/navigation';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { DateRangePicker } from '@/ui-kit/DatePicker/DateRangePicker';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

export interface RecordFilter extends DateRange {
  /** Empty for all coins. */
  readonly coin: string;
  readonly kind: string;
}

export interface RecordFilterOptions {
  readonly currentFilter: RecordFilter;
  /** Account whose coins the user can choose from. Without it, the coin can't be changed. */
  readonly coinsOf?: AccountKind;
  /**
   * Types of records to choose from, with their text keys. Omitted on pages that have tabs for
   * them.
   */
  readonly kinds?: readonly { readonly value: string; readonly label: string }[];
  /** Filter that "Reset" restores. Default: all coins, last month. */
  readonly defaultFilter?: DateRange & { readonly coin?: string };
}

interface RecordFilterSheetProps extends OverlayControl<RecordFilter>, RecordFilterOptions {}

/** Sheet that filters a list of records by date, coin and type. */
export function RecordFilterSheet({
  currentFilter,
  coinsOf,
  kinds,
  defaultFilter = lastMonths(1, serverDate()),
  close,
  ...control
}: RecordFilterSheetProps) {
  const t = useText();
  const [filter, setFilter] = useState(currentFilter);
  const coinLabel = useCoinLabel(filter.coin);
  const change = (changes: Partial<RecordFilter>) => setFilter({ ...filter, ...changes });
  const reset = () =>
    change({
      start: defaultFilter.start,
      end: defaultFilter.end,
      ...(coinsOf && { coin: defaultFilter.coin ?? '' }),
      ...(kinds && { kind: 'all' }),
    });

  const chooseCoin = async () => {
    const pageArguments = { selectCoin: filter.coin };
    const coin = await (coinsOf === 'futures'
      ? push('/dwFuturesFilterSearchScreen', pageArguments)
      : push('/dwFilterSearchScreen', pageArguments));
    if (coin !== undefined) change({ coin });
  };
  return (
    <Sheet
      {...control}
      title={t('assets_select')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('assets_reset'), onClick: reset }}
          primary={{ label: t('assets_confirm'), onClick: () => close(filter) }}
        />
      }
    >
      <div className="space-y-4">
        <DateRangePicker value={filter} onChange={change} latest={endOfDay(serverDate())} />
        {coinsOf && (
          <SelectField
            label={t('assets_coin')}
            value={coinLabel || t('assets_all')}
            onOpen={chooseCoin}
          />
        )}
        {kinds && (
          <TitledSection title={t('assets_type')}>
            <div className="flex flex-wrap gap-2">
              {kinds.map(({ value, label }) => (
                <Chip
                  key={value}
                  label={t(label)}
                  selected={value === filter.kind}
                  onClick={() => change({ kind: value })}
                />
              ))}
            </div>
          </TitledSection>
        )}
      </div>
    </Sheet>
  );
}
