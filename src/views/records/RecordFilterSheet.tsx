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

export interface RecordFilterRequest {
  readonly present: RecordFilter;
  /** Account whose coins the user can choose from. Without it, the coin can't be changed. */
  readonly coinsOf?: AccountKind;
  /**
   * Types of records to choose from, with their text keys. Omitted on pages that have tabs for
   * them.
   */
  readonly kinds?: readonly { readonly value: string; readonly label: string }[];
  /** Filter that "Reset" restores. Default: all coins, last month. */
  readonly usual?: DateRange & { readonly coin?: string };
}

interface RecordFilterSheetProps extends OverlayControl<RecordFilter>, RecordFilterRequest {}

/** Sheet that filters a list of records by date, coin and type. */
export function RecordFilterSheet({
  present,
  coinsOf,
  kinds,
  usual = lastMonths(1, serverDate()),
  close,
  ...modal
}: RecordFilterSheetProps) {
  const t = useText();
  const [filter, setFilter] = useState(present);
  const shownCoin = useCoinLabel(filter.coin);
  const change = (part: Partial<RecordFilter>) => setFilter({ ...filter, ...part });
  const reset = () =>
    change({
      start: usual.start,
      end: usual.end,
      ...(coinsOf && { coin: usual.coin ?? '' }),
      ...(kinds && { kind: 'all' }),
    });

  const chooseCoin = async () => {
    const arguments_ = { selectCoin: filter.coin };
    const coin = await (coinsOf === 'futures'
      ? push('/dwFuturesFilterSearchScreen', arguments_)
      : push('/dwFilterSearchScreen', arguments_));
    if (coin !== undefined) change({ coin });
  };
  return (
    <Sheet
      {...modal}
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
            value={shownCoin || t('assets_all')}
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
