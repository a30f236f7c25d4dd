import { useState } from 'react';
import { defaultOrderHistoryFilter, type OrderHistoryFilter } from '@/data/spot';
import { endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { DateRangePicker } from '@/ui-kit/DatePicker/DateRangePicker';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { chooseSymbol, SymbolName } from '@/views/markets';
import { SIDES, STATUSES, TYPES } from './filterChoices';

function lastWeekFilter(): OrderHistoryFilter {
  const today = serverDate();
  const start = new Date(today.getFullYear(), today.getMonth(), today.getDate() - 7);
  return { ...defaultOrderHistoryFilter(), start, end: endOfDay(today) };
}

interface HistoryFilterSheetProps extends OverlayControl<OrderHistoryFilter> {
  readonly initialFilter: OrderHistoryFilter;
}

export function HistoryFilterSheet({ initialFilter, close, ...control }: HistoryFilterSheetProps) {
  const t = useText();
  const [filter, setFilter] = useState(initialFilter);
  const change = (part: Partial<OrderHistoryFilter>) => setFilter({ ...filter, ...part });
  return (
    <Sheet
      {...control}
      title={t('trade_select')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('trade_reset'), onClick: () => setFilter(lastWeekFilter()) }}
          primary={{ label: t('trade_confirm'), onClick: () => close(filter) }}
        />
      }
    >
      <div className="space-y-4">
        <DateRangePicker value={filter} onChange={change} latest={endOfDay(serverDate())} />
        <PairField symbol={filter.symbol} onChange={(symbol) => change({ symbol })} />
        <Choices
          title={t('trade_orderType')}
          choices={TYPES}
          selected={filter.type}
          onChoose={(type) => change({ type })}
        />
        <Choices
          title={t('trade_side')}
          choices={SIDES}
          selected={filter.side}
          onChoose={(side) => change({ side })}
        />
        <Choices
          title={t('trade_state')}
          choices={STATUSES}
          selected={filter.status}
          onChoose={(status) => change({ status })}
        />
      </div>
    </Sheet>
  );
}

interface PairFieldProps {
  /** Empty for all pairs. */
  readonly symbol: string;
  readonly onChange: (symbol: string) => void;
}

function PairField({ symbol, onChange }: PairFieldProps) {
  const t = useText();
  const choose = async () => {
    const selected = await chooseSymbol({ market: 'spot', symbol, onlyThisMarket: true });
    if (selected) onChange(selected.symbol);
  };
  return (
    <SelectField
      label={t('trade_symbol')}
      value={symbol ? <SymbolName market="spot" symbol={symbol} /> : t('trade_all')}
      onOpen={choose}
    />
  );
}

interface ChoicesProps<Value extends string> {
  readonly title: string;
  readonly choices: readonly { readonly value: Value; readonly text: string }[];
  readonly selected: Value;
  readonly onChoose: (value: Value) => void;
}

function Choices<Value extends string>({
  title,
  choices,
  selected,
  onChoose,
}: ChoicesProps<Value>) {
  const t = useText();
  return (
    <TitledSection title={title}>
      <div className="grid grid-cols-3 gap-2">
        {choices.map(({ value, text }) => (
          <Chip
            key={value}
            label={t(text)}
            selected={value === selected}
            onClick={() => onChoose(value)}
          />
        ))}
      </div>
    </TitledSection>
  );
}
